import { freshStart, remember, startApp } from '../../../jest/app';
import { stored, textStorage } from '../../../jest/storage';
import { getAnonymousUserToken } from '../session/tokenSlice';
import { tokenSuccess } from '../session/tokens';

const slice = (token: string) => ({
  tokenReducer: { data: { access_token: token }, fetching: false, fetched: true, error: false },
});

beforeEach(freshStart);
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('a stored slice is back before the app is drawn, even over a newer one', async () => {
  remember({ rnas: { ...slice('stored'), unknownReducer: 1 } });
  const { store, persistor, restored } = startApp();
  store.dispatch(tokenSuccess({ access_token: 'newer' }));
  expect(persistor.isReady()).toBe(false);
  await restored;
  expect(getAnonymousUserToken(store.getState())).toBe('stored');
  expect(store.getState()).not.toHaveProperty('unknownReducer');
});

test('a change of a kept slice reaches storage, and nothing else does', async () => {
  const { store, restored } = startApp();
  await restored;
  jest.useFakeTimers();
  store.dispatch({ type: 'GET_CONFIG_DATA_INIT' });
  jest.runAllTimers();
  expect(stored.has('rnas')).toBe(false);

  store.dispatch(tokenSuccess({ access_token: 'a' }));
  store.dispatch(tokenSuccess({ access_token: 'b' }));
  jest.runAllTimers();
  const record = JSON.parse(stored.get('rnas') ?? '{}');
  expect(record.tokenReducer.data.access_token).toBe('b');
  expect(record).not.toHaveProperty('configReducer');
});

test('an unreadable record leaves the app as on its first start', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  stored.set('rnas', '{"tokenReducer":');
  const { store, restored } = startApp();
  await restored;
  expect(store.getState().tokenReducer).toMatchObject({ data: {}, fetched: false, error: null });
});

test('a storage that hangs lets the app start after five seconds, and overwrites nothing until it answers', async () => {
  jest.useFakeTimers();
  let answer = (_text: string) => {};
  jest.spyOn(textStorage, 'read').mockImplementation(
    () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  );
  const { store, persistor, restored } = startApp();
  jest.advanceTimersByTime(5000);
  await restored;
  expect(persistor.isReady()).toBe(true);

  store.dispatch(tokenSuccess({ access_token: 'meanwhile' }));
  jest.runAllTimers();
  expect(stored.has('rnas')).toBe(false);

  answer(JSON.stringify(slice('stored')));
  await jest.advanceTimersByTimeAsync(0);
  expect(getAnonymousUserToken(store.getState())).toBe('stored');
});
