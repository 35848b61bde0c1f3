import { sendBackendRequest } from '@/services/http';
import type { BarcodeLookupRequest, BarcodeLookupResult } from '../state/barcodeLookup';

/** Fetches the product that a barcode belongs to. */
export const getProductCodeApi = ({ barcode }: BarcodeLookupRequest, { token }: { token: string }) =>
  sendBackendRequest<BarcodeLookupResult>({
    version: 'v3',
    path: ['products', 'barcode', barcode],
    query: { fields: 'BASIC' },
    headers: { 'Content-Type': 'application/json' },
    token,
    textAllowed: true,
    expectedStatus: 200,
  });
