import { fault, freshStart, startApp } from '../../../../jest/app';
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

test('late suggestions never replace those to a newer text', async () => {
  const { store } = startApp();
  await fault({ match: 'q=sne', times: 1, delayMs: 1000 });
  await fault({ match: 'q=*', times: 1, delayMs: 500 });
  store.dispatch(unbxdAutoSuggestionStart({ from: 'topSearches' }));
  store.dispatch(unbxdAutoSuggestionStart({ searchText: 'sne' }));
  store.dispatch(unbxdAutoSuggestionStart({ searchText: 'handb' }));
  await jest.advanceTimersByTimeAsync(2000);

  const texts = getUnbxdAutoSuggestionsResponse(store.getState()).map(({ query }) => query);
  expect(texts).toContain('handbag');
  expect(texts).not.toContain('sneakers');
  expect(getUnbxdTopSearches(store.getState())).toContainEqual({ query: 'sneakers' });
});
