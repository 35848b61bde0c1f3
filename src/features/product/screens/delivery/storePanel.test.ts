import { getStorePanel } from './storePanel';

const found = { isFetching: false, hasFailed: false, isSubmitted: true };

test.each([
  [{ isSubmitted: false, message: 'STORES_FOUND' }, 'prompt'],
  [{ isFetching: true }, 'loading'],
  [{ message: 'NEARBY_STORES_FOUND', nearByStores: [{ address: 'MG Road' }] }, 'stores'],
  [{ message: 'STORES_FOUND', nearByStores: [] }, 'none'],
  [{ message: 'NO_NEARBY_STORES_FOUND' }, 'expand'],
  [{ message: 'INVALID_OR_UNSERVICEABLE_PINCODE' }, 'invalid'],
  [{ message: 'NO_STORES_FOUND' }, 'none'],
  [{ message: 'SOMETHING_NEW' }, 'failed'],
  [{ hasFailed: true }, 'failed'],
])('a store search in the state %j shows the "%s" panel', (search, panel) => {
  expect(getStorePanel({ ...found, ...search })).toBe(panel);
});
