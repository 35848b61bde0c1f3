/** The ids of the store that the shopper visits and of their cart there. They are stored for some days. */
import { readStoredRecord, storeRecord } from '../storage';

const DAY_MS = 24 * 60 * 60 * 1000;

const createExpiringIdStorage = (validDays: number, key: string) => ({
  save: (id: string) => storeRecord(key, { id, until: Date.now() + validDays * DAY_MS }),
  /** Returns an empty text if the id is missing or has expired. */
  read: async () => {
    const { id = '', until: expiresAt = 0 } = await readStoredRecord<{ id?: string; until?: number }>(key);
    return expiresAt > Date.now() ? id : '';
  },
});

/** Id of the shopper's cart in the store: the guid of a guest's cart, or the code of a signed-in shopper's cart. */
export const instoreCartId = createExpiringIdStorage(30, '_kvnubInstore');
/** Code of the store that the shopper is in. */
export const instoreCode = createExpiringIdStorage(1, '_kvnInstoreCode');
