import { sendBackendRequest } from '@/services/http';
import type { PricePromotionData } from '../state/offers';

interface PriceQuery {
  code: string;
  geosegment?: string;
  segments: readonly string[];
}

export const pricePromotion = ({ code, geosegment, segments }: PriceQuery, { token }: { token: string }) =>
  sendBackendRequest<PricePromotionData>({
    version: 'v3',
    path: ['products', code, 'pricePromotionData'],
    query: { fields: 'FULL', geosegment: geosegment || undefined, sg: segments },
    token,
  });
