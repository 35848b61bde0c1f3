/** Ids of a visit to a store: the shopper's cart there, and the store itself. They expire after some days. */
import { getItem, setItem } from '../storage';

const DAY_MS = 24 * 60 * 60 * 1000;

const createExpiringId = (days: number, key: string) => ({
  keep: (id: string) => setItem(key, { id, until: Date.now() + days * DAY_MS }),
  /** Returns an empty text if the id is missing or has expired. */
  read: async () => {
    const { id = '', until = 0 } = await getItem<{ id?: string; until?: number }>(key);
    return until > Date.now() ? id : '';
  },
});

/** Id of the shopper's cart in the store: the guid of a guest's cart, or the code of a signed-in shopper's cart. */
export const instoreCartId = createExpiringId(30, '_kvnubInstore');
/** Code of the store that the shopper is in. */
export const instoreCode = createExpiringId(1, '_kvnInstoreCode');
