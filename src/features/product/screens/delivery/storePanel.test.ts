import { getStorePanel } from './storePanel';

const finishedSearch = { isFetching: false, hasFailed: false, isSubmitted: true };

test.each([
  ['a new pincode has been entered', 'prompt', { isSubmitted: false, message: 'STORES_FOUND' }],
  ['the search is running', 'loading', { isFetching: true }],
  ['stores were found', 'stores', { message: 'NEARBY_STORES_FOUND', nearByStores: [{ address: 'MG Road' }] }],
  ['the list of found stores is empty', 'none', { message: 'STORES_FOUND', nearByStores: [] }],
  ['no store nearby has the product', 'expand', { message: 'NO_NEARBY_STORES_FOUND' }],
  ['the pincode is invalid', 'invalid', { message: 'INVALID_OR_UNSERVICEABLE_PINCODE' }],
  ['no store at all has the product', 'none', { message: 'NO_STORES_FOUND' }],
  ['the backend sends an unknown result', 'failed', { message: 'SOMETHING_NEW' }],
  ['the request has failed', 'failed', { hasFailed: true }],
])('if %s, the store search shows the panel "%s"', (_, panel, search) => {
  expect(getStorePanel({ ...finishedSearch, ...search })).toBe(panel);
});
