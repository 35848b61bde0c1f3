import { fault, freshStart, received, startApp } from '../../../jest/app';
import { configDataRequest, configRequestInit, getReactConfigStateSelector } from './configSelectors';

const FILE = '/dist/ios/auralis/prod/config_1.0.0.json';

beforeEach(freshStart);

async function ask(timeout?: number) {
  const { store, until } = startApp();
  store.dispatch(configRequestInit());
  store.dispatch(configDataRequest({ concept: 'auralis', timeout }));
  await until((state) => state.configReducer.fetched);
  return getReactConfigStateSelector(store.getState());
}

test('the remote file lies over the packaged defaults, one level deep', async () => {
  await fault({ match: FILE, status: 200, body: { configEnv: 'live', unbxd: { keys: {} }, news: 1 } });
  const config = await ask();
  expect(config).toMatchObject({ configEnv: 'live', news: 1, config: true, enableGoToBasket: true });
  expect(config.unbxd).toEqual({ keys: {} });
});

test.each([
  ['refusals', { status: 500 }],
  ['lost lines', { drop: 'before' as const }],
  ['answers that are no JSON', { status: 200, body: '<html>' }],
  ['answers that come too late', { delayMs: 200 }],
])('two %s in a row: the packaged defaults stand in', async (_, answer) => {
  await fault({ match: FILE, times: 2, ...answer });
  expect(await ask(20)).toMatchObject({ configEnv: 'local', config: true });
  expect(await received(FILE)).toHaveLength(2);
});

test('one failure is made good by the second attempt', async () => {
  await fault({ match: FILE, status: 500 });
  expect(await ask()).toMatchObject({ configEnv: 'sandbox' });
});
