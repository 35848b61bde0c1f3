/** What the commerce services' resources share: who asks, at which shop, and how a refusal looks. */
import type { Context } from 'hono';
import type { ConceptKey } from '@/config/settings';
import type { Shopper } from '../../shoppers';

export interface Asked {
  Variables: {
    concept: ConceptKey;
    /** Undefined for a guest. */
    shopper?: Shopper;
  };
}

export const refusal = (c: Context, status: 400 | 401 | 403 | 404, type: string, message: string) =>
  c.json({ errors: [{ type, message }] }, status);
