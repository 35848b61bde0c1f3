/** What a dispatch costs through the app's store, beside a bare store with as many slices. */
import { combineReducers, legacy_createStore, type UnknownAction } from 'redux';
import { startApp } from '../jest/app';

const ROUNDS = 20000;
const ACTION = { type: 'NOBODY_WAITS_FOR_THIS' };

function measureDispatch(dispatch: (action: UnknownAction) => unknown) {
  const times = Array.from({ length: 7 }, () => {
    const start = process.hrtime.bigint();
    for (let round = 0; round < ROUNDS; round++) dispatch(ACTION);
    return Number(process.hrtime.bigint() - start) / 1000 / ROUNDS;
  });
  return Math.min(...times);
}

test('dispatch', async () => {
  const { store, restored } = startApp();
  await restored;
  const slices = Object.keys(store.getState());
  const idle = (state: object = {}) => state;
  const bare = legacy_createStore(combineReducers(Object.fromEntries(slices.map((name) => [name, idle]))));

  const figures = {
    slices: slices.length,
    app: measureDispatch(store.dispatch),
    bare: measureDispatch(bare.dispatch),
  };
  process.stdout.write(`${JSON.stringify(figures)}\n`);
});
