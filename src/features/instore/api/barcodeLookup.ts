import { JSON_HEADERS, sendBackendRequest } from '@/services/http';
import type { BarcodeLookupRequest, BarcodeLookupResult } from '../state/barcodeLookup';

/** Fetches the code and the page's URL of the product that a barcode belongs to. */
export const getProductCodeApi = ({ barcode }: BarcodeLookupRequest, { token }: { token: string }) =>
  sendBackendRequest<BarcodeLookupResult>({
    version: 'v3',
    path: ['products', 'barcode', barcode],
    query: { fields: 'BASIC' },
    headers: JSON_HEADERS,
    token,
    textAllowed: true,
    expectedStatus: 200,
  });
