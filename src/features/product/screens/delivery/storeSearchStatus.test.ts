import { getStoreSearchStatus } from './storeSearchStatus';

const finishedSearch = { isFetching: false, hasFailed: false, isSubmitted: true };

test.each([
  ['a new pincode has been entered', 'notSearched', { isSubmitted: false, message: 'STORES_FOUND' }],
  ['the search is running', 'loading', { isFetching: true }],
  [
    'stores were found',
    'storesFound',
    { message: 'NEARBY_STORES_FOUND', nearByStores: [{ address: 'MG Road' }] },
  ],
  ['the list of found stores is empty', 'noneAnywhere', { message: 'STORES_FOUND', nearByStores: [] }],
  ['no store nearby has the product', 'noneNearby', { message: 'NO_NEARBY_STORES_FOUND' }],
  ['the pincode is invalid', 'invalidPincode', { message: 'INVALID_OR_UNSERVICEABLE_PINCODE' }],
  ['no store at all has the product', 'noneAnywhere', { message: 'NO_STORES_FOUND' }],
  ['the backend sends an unknown result', 'failed', { message: 'SOMETHING_NEW' }],
  ['the request has failed', 'failed', { hasFailed: true }],
])('if %s, the status of the store search is "%s"', (_, status, search) => {
  expect(getStoreSearchStatus({ ...finishedSearch, ...search })).toBe(status);
});
