import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { getSearchSuggestions, getTopSearches, searchSuggestionsStart } from '../state/suggestions';

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => jest.useRealTimers());

test('suggestions and popular searches can be loaded at the same time', async () => {
  const { store } = startApp();
  await simulateFault({ match: 'q=*', times: 1, delayMs: 500 });
  await simulateFault({ match: 'q=shi', times: 1, delayMs: 1000 });
  store.dispatch(searchSuggestionsStart({ from: 'topSearches' }));
  store.dispatch(searchSuggestionsStart({ searchText: 'shi' }));
  store.dispatch(searchSuggestionsStart({ searchText: 'handb' }));
  await jest.advanceTimersByTimeAsync(2000);

  // The late response to "shi" doesn't replace the suggestions for the newer text.
  expect(getSearchSuggestions(store.getState())).toContainEqual({ query: 'handbag' });
  expect(getTopSearches(store.getState())).toContainEqual({ query: 'sneakers' });
  const [popular] = await getReceivedRequests('q=*');
  expect(popular?.headers).toMatchObject({ 'unbxd-user-id': '', 'unbxd-device-type': '"mobile"' });
});

test('invalid suggestions in a response are skipped', async () => {
  const { store } = startApp();
  const products = [null, { doctype: 'KEYWORD_SUGGESTION', autosuggest: 'handbag' }];
  await simulateFault({ match: 'q=handb', status: 200, body: { response: { products } } });
  store.dispatch(searchSuggestionsStart({ searchText: 'handb' }));
  await jest.advanceTimersByTimeAsync(2000);
  expect(getSearchSuggestions(store.getState())).toEqual([{ query: 'handbag' }]);
});
