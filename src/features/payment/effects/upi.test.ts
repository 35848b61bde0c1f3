/*
 * Checks the UPI effects through the whole app: a test dispatches a start action and compares the
 * slice in the store with the expected result. The tests of the ID check sign in with an empty
 * basket first, because the worker requires a login before its request. Failures come from
 * simulated faults in the sandbox, whereas the list of apps comes from a mocked gateway call. App
 * and sandbox are reset before each test, so no fault or session carries over.
 */
import { paymentGateway } from '@/platform/paymentGateway';
import { resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { signInWithBasket } from '../../../../jest/basket';
import { fetchUpiIntentAppsRequest, validateVpaRequest, validateVpaRequestInit } from '../state/upi';

beforeEach(resetAppAndSandbox);

test.each([
  ['valid', 'asha.menon@upi', true],
  ['invalid', 'asha', false],
])(
  'if a UPI ID is %s, the store contains the result of its check',
  async (_, selectedUpiCode, isVPAValid) => {
    signInWithBasket([]);
    const { store, until } = startApp();
    store.dispatch(validateVpaRequestInit());
    store.dispatch(validateVpaRequest({ selectedUpiCode }));
    await until((state) => state.validateVpaReducer.fetched);
    expect(store.getState().validateVpaReducer.data).toEqual({ isVPAValid, selectedUpiCode });
  },
);

test('the check of a UPI ID fails if the response has the status 202', async () => {
  signInWithBasket([]);
  // The body says that the ID is valid, so only the status can make this check fail. `data` must
  // stay empty.
  await simulateFault({ match: 'validateVPA', status: 202, body: { isVPAValid: true } });
  const { store, until } = startApp();
  store.dispatch(validateVpaRequest({ selectedUpiCode: 'asha@upi' }));
  await until((state) => state.validateVpaReducer.fetched);
  expect(store.getState().validateVpaReducer).toMatchObject({ error: { status: 202 }, data: {} });
});

test('the check of a UPI ID fails if there is no response in half a minute', async () => {
  signInWithBasket([]);
  // The response takes 90 seconds, far longer than the 31 that the test lets pass, so the failure
  // can't come from a late response.
  await simulateFault({ match: 'validateVPA', delayMs: 90_000 });
  const { store, restored } = startApp();
  await restored;
  // Fake timers start after the restore, which needs real ones, but before the dispatch, so that
  // the request's timeout runs on the fake clock.
  jest.useFakeTimers();
  try {
    store.dispatch(validateVpaRequestInit());
    store.dispatch(validateVpaRequest({ selectedUpiCode: 'asha.menon@upi' }));
    await jest.advanceTimersByTimeAsync(31_000);
    expect(store.getState().validateVpaReducer).toMatchObject({ fetching: false, error: { status: 0 } });
  } finally {
    // Restores the clock even if the expectation fails. Otherwise, `until` in later tests could
    // wait on a clock that stands still.
    jest.useRealTimers();
  }
});

test.each([
  [
    'the UPI apps that the plug-in reports',
    [{ title: 'Google Pay', value: 'pay' }],
    [{ title: 'Google Pay', value: 'pay' }],
  ],
  ['no UPI apps if the plug-in reports no list', null, []],
])('the app lists %s', async (_, reported, data) => {
  // Calls back at once with the reported value, and only for the first call.
  jest.spyOn(paymentGateway, 'intentApps').mockImplementationOnce((onApps) => onApps(reported));
  const { store, until } = startApp();
  store.dispatch(fetchUpiIntentAppsRequest());
  await until((state) => state.fetchUpiIntentAppsReducer.fetched);
  expect(store.getState().fetchUpiIntentAppsReducer.data).toEqual(data);
});
