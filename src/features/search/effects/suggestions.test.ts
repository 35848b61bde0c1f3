import { fault, freshStart, received, startApp } from '../../../../jest/app';
import {
  getUnbxdAutoSuggestionsResponse,
  getUnbxdTopSearches,
  unbxdAutoSuggestionStart,
} from '../state/suggestions';

beforeEach(async () => {
  jest.useFakeTimers();
  await freshStart();
});
afterEach(() => jest.useRealTimers());

test('suggestions and top searches asked for at once are both there in the end', async () => {
  const { store } = startApp();
  await fault({ match: 'q=*', times: 1, delayMs: 500 });
  await fault({ match: 'q=shi', times: 1, delayMs: 1000 });
  store.dispatch(unbxdAutoSuggestionStart({ from: 'topSearches' }));
  store.dispatch(unbxdAutoSuggestionStart({ searchText: 'shi' }));
  store.dispatch(unbxdAutoSuggestionStart({ searchText: 'handb' }));
  await jest.advanceTimersByTimeAsync(2000);

  // A late answer to what was typed before is none to what stands there now.
  expect(getUnbxdAutoSuggestionsResponse(store.getState())).toContainEqual({ query: 'handbag' });
  expect(getUnbxdTopSearches(store.getState())).toContainEqual({ query: 'sneakers' });
  const [popular] = await received('q=*');
  expect(popular?.headers).toMatchObject({ 'unbxd-user-id': '', 'unbxd-device-type': '"mobile"' });
});

test('an odd entry among the suggestions costs no more than itself', async () => {
  const { store } = startApp();
  const products = [null, { doctype: 'KEYWORD_SUGGESTION', autosuggest: 'handbag' }];
  await fault({ match: 'q=handb', status: 200, body: { response: { products } } });
  store.dispatch(unbxdAutoSuggestionStart({ searchText: 'handb' }));
  await jest.advanceTimersByTimeAsync(2000);
  expect(getUnbxdAutoSuggestionsResponse(store.getState())).toEqual([{ query: 'handbag' }]);
});
