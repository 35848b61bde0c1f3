/*
 * Runs the detagging poll in the started app on fake timers and checks how many status requests go
 * out and what state remains. Each case queues its answers first, then starts the app, sets the
 * delays and limit in the configuration, and dispatches the verify action. The three cases end by
 * approval, by the limit and by a failed request.
 */
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { getReceivedRequests, resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { signInWithInstoreBasket } from '../../../../jest/instore';
import { VERIFY_DETAGGING_APPROVAL_STATUS } from '../state/actionTypes';

const STATUS_REQUEST = 'fetchOrder';
const advanceSeconds = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);

// Each case prepares its answers before it installs fake timers, so the previous case's must be
// gone.
afterEach(() => jest.useRealTimers());

/** The staff have removed the tags when the third request arrives. */
test.each([
  ['until the staff have removed the tags', 720, [], 3, { error: false, data: { redirect: true } }],
  ['up to the configured limit', 5, [], 2, { error: false, data: { retries: 3 } }],
  ['until a request fails', 720, [{ match: STATUS_REQUEST, status: 201 }], 1, { error: true, data: {} }],
])(
  'the detagging status is requested every five seconds %s',
  async (_, maxRetries, faults, requestCount, outcome) => {
    await resetAppAndSandbox();
    for (const options of faults) await simulateFault(options);
    // An empty order list counts as not yet detagged, so polling goes on.
    await simulateFault({ match: STATUS_REQUEST, status: 200, body: { orders: [] } });
    await simulateFault({ match: STATUS_REQUEST, status: 200, body: { orders: [{ hasDetagged: false }] } });
    await simulateFault({ match: STATUS_REQUEST, status: 200, body: { orders: [{ hasDetagged: true }] } });
    signInWithInstoreBasket([]);
    jest.useFakeTimers();
    const { store } = startApp();
    await advanceSeconds(1);
    // Polling stops once the request number reaches maxRetries - 2: with 5, requests 1 and 2 are
    // sent and number 3 is not.
    const detaggingMetrics = { initialDelay: 5, intervalDelay: 5, maxRetries };
    store.dispatch(configRequestSuccess({ selfCheckout: { detaggingMetrics } } as never));
    store.dispatch({
      type: VERIFY_DETAGGING_APPROVAL_STATUS,
      payload: { orderId: '77', orderDate: '2026-12-23' },
    });
    // One second short of the initial delay.
    await advanceSeconds(4);
    expect(await getReceivedRequests(STATUS_REQUEST)).toHaveLength(0);
    // Requests fall due at 5, 10 and 15 seconds; the remaining time would expose any extra ones.
    await advanceSeconds(60);
    const requests = await getReceivedRequests(STATUS_REQUEST);
    expect(requests).toHaveLength(requestCount);
    expect(requests[0]?.url).toMatch(
      /storeCheckout\/detagging\/order\/fetchOrder\?orderId=77&orderDate=2026-12-23$/,
    );
    expect(store.getState().verifyDetaggingApprovalStatusReducer).toMatchObject(outcome);
  },
);
