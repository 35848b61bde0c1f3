/** Measures how long the app's store takes for an action, compared with a store whose reducers do nothing. */
import { combineReducers, legacy_createStore, type UnknownAction } from 'redux';
import { startApp } from '../jest/app';

const ROUNDS = 20000;
const IGNORED_ACTION = { type: 'IGNORED_ACTION' };

/** Dispatches an action many times, and returns the average time for one, in microseconds. The fastest run counts. */
function measureDispatch(dispatch: (action: UnknownAction) => unknown) {
  const times = Array.from({ length: 7 }, () => {
    const start = process.hrtime.bigint();
    for (let round = 0; round < ROUNDS; round++) dispatch(IGNORED_ACTION);
    return Number(process.hrtime.bigint() - start) / 1000 / ROUNDS;
  });
  return Math.min(...times);
}

test('dispatch', async () => {
  const { store, restored } = startApp();
  await restored;
  const sliceNames = Object.keys(store.getState());
  const emptyReducer = (state: object = {}) => state;
  const emptyStore = legacy_createStore(
    combineReducers(Object.fromEntries(sliceNames.map((name) => [name, emptyReducer]))),
  );

  const results = {
    sliceCount: sliceNames.length,
    appStoreTime: measureDispatch(store.dispatch),
    emptyStoreTime: measureDispatch(emptyStore.dispatch),
  };
  process.stdout.write(`${JSON.stringify(results)}\n`);
});
