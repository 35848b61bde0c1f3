import { commerceRequest } from '@/services/http';
import type { BarcodeLookupRequest, BarcodeLookupResult } from '../state/scan';

/** Fetches the product that a barcode belongs to. */
export const getProductCodeApi = ({ barcode }: BarcodeLookupRequest, { token }: { token: string }) =>
  commerceRequest<BarcodeLookupResult>({
    version: 'v3',
    path: ['products', 'barcode', barcode],
    query: { fields: 'BASIC' },
    headers: { 'Content-Type': 'application/json' },
    token,
    textAllowed: true,
    expectedStatus: 200,
  });
