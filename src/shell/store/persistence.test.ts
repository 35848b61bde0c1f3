import { AppState } from 'react-native';
import { getUserResponse, userRequestSuccess } from '@/services/session/user';
import { resetAppAndSandbox, setStoredValues, startApp } from '../../../jest/app';
import { storedTexts, textStorage } from '../../../jest/storage';

const slice = (uid: string) => ({
  userReducer: { data: { uid }, fetching: false, fetched: true, error: false },
});
const uidOf = ({ store }: ReturnType<typeof startApp>) => getUserResponse(store.getState()).data.uid;

beforeEach(resetAppAndSandbox);
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('at the start, the stored slices replace the current ones, even if these have changed', async () => {
  setStoredValues({ rnas: { ...slice('stored'), unknownReducer: 1 } });
  const app = startApp();
  const { store, persistor, restored } = app;
  store.dispatch(userRequestSuccess({ uid: 'newer' }));
  expect(persistor.isReady()).toBe(false);
  await restored;
  expect(uidOf(app)).toBe('stored');
  expect(store.getState()).not.toHaveProperty('unknownReducer');
});

test('only the chosen slices are saved when they change', async () => {
  const { store, restored } = startApp();
  await restored;
  jest.useFakeTimers();
  store.dispatch({ type: 'GET_CONFIG_DATA_INIT' });
  jest.runAllTimers();
  expect(storedTexts.has('rnas')).toBe(false);

  store.dispatch(userRequestSuccess({ uid: 'a' }));
  store.dispatch(userRequestSuccess({ uid: 'b' }));
  jest.runAllTimers();
  const record = () => JSON.parse(storedTexts.get('rnas') ?? '{}');
  expect(record().userReducer.data.uid).toBe('b');
  expect(record()).not.toHaveProperty('configReducer');

  store.dispatch(userRequestSuccess({ uid: 'c' }));
  jest.runAllTimers();
  expect(record().userReducer.data.uid).toBe('c');
});

test("if the stored data can't be read, the app starts without it, and only logs the error", async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  storedTexts.set('rnas', 'token');
  const { store, restored } = startApp();
  await restored;
  expect(store.getState().userReducer).toEqual({ data: {}, fetching: false, fetched: false, error: null });
  expect(logged.mock.calls).toEqual([['Error in fetching item', 'SyntaxError']]);
});

test("if the storage doesn't respond, the app starts after 5 seconds and overwrites nothing", async () => {
  jest.useFakeTimers();
  let respond = (_text: string) => {};
  jest.spyOn(textStorage, 'read').mockImplementation(
    (key) =>
      new Promise((resolve) => {
        if (key === 'rnas') respond = resolve;
      }),
  );
  const app = startApp();
  const { store, persistor, restored } = app;
  // The app was started in the background by a push message, while the phone is locked.
  AppState.currentState = 'background';
  jest.advanceTimersByTime(60000);
  expect(persistor.isReady()).toBe(false);
  AppState.currentState = 'active';
  jest.advanceTimersByTime(5000);
  await restored;
  expect(persistor.isReady()).toBe(true);

  store.dispatch(userRequestSuccess({ uid: 'meanwhile' }));
  jest.runAllTimers();
  expect(storedTexts.has('rnas')).toBe(false);

  respond(JSON.stringify(slice('stored')));
  await jest.advanceTimersByTimeAsync(0);
  expect(uidOf(app)).toBe('stored');
});
