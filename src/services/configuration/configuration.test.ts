/*
 * Runs the app's real start action against the sandbox and checks which configuration ends up in
 * the store. Faults on the remote file decide whether the first attempt, the second attempt or the
 * built-in defaults win.
 */
import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../jest/app';
import { configDataRequest, configRequestInit, getConfiguration } from './configSelectors';

const FILE = '/dist/ios/auralis/prod/config_1.0.0.json';

beforeEach(resetAppAndSandbox);

async function loadConfiguration(timeout?: number) {
  const { store, until } = startApp();
  store.dispatch(configRequestInit());
  store.dispatch(configDataRequest({ concept: 'auralis', timeout }));
  // Also ends after failures, because `loadConfigurationOrDefaults` then reports the defaults as a
  // success.
  await until((state) => state.configReducer.fetched);
  return getConfiguration(store.getState());
}

test('the remote file replaces whole top-level entries of the built-in configuration', async () => {
  await simulateFault({
    match: FILE,
    status: 200,
    body: { configEnv: 'live', unbxd: { keys: {} }, news: 1 },
  });
  const config = await loadConfiguration();
  expect(config).toMatchObject({ configEnv: 'live', news: 1, config: true, enableGoToBasket: true });
  // The merge is shallow: the remote `unbxd` replaces the built-in one completely, while absent
  // entries such as `enableGoToBasket` keep their built-in value.
  expect(config.unbxd).toEqual({ keys: {} });
});

test.each([
  ['error responses', { status: 500 }],
  ['lost connections', { drop: 'before' as const }],
  ["responses that aren't JSON", { status: 200, body: '<html>' }],
  ['responses that come too late', { delayMs: 200 }],
])('after two %s, the built-in configuration is used', async (_, response) => {
  await simulateFault({ match: FILE, times: 2, ...response });
  // The timeout of 20 ms is shorter than the delay of 200 ms in the last row, so both attempts are
  // aborted.
  expect(await loadConfiguration(20)).toMatchObject({ configEnv: 'local', config: true });
  expect(await getReceivedRequests(FILE)).toHaveLength(2);
});

test('after one error, the second attempt loads the configuration', async () => {
  await simulateFault({ match: FILE, status: 500 });
  expect(await loadConfiguration()).toMatchObject({ configEnv: 'sandbox' });
});
