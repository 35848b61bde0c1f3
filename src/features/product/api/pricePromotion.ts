import { sendBackendRequest } from '@/services/http';
import type { PricePromotionData } from '../state/offers';

interface PriceQuery {
  code: string;
  geosegment?: string;
  segments: readonly string[];
}

export const fetchPricePromotion = (
  { code, geosegment, segments }: PriceQuery,
  { token }: { token: string },
) =>
  sendBackendRequest<PricePromotionData>({
    version: 'v3',
    path: ['products', code, 'pricePromotionData'],
    query: { fields: 'FULL', geosegment: geosegment || undefined, sg: segments },
    token,
  });

/** Names under which the web shop uses this code. */
export { fetchPricePromotion as pricePromotion };
