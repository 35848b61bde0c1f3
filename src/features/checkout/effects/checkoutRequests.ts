import { call, type SagaGenerator } from 'typed-redux-saga';
import { requestAsShopper, type Shopper } from '@/services/session/shopper';
import { wait } from '@/services/wait';
import { withTimeout } from '@/services/withTimeout';

/** Time limit of a request. Without it, a phone may wait forever, and the loading overlay would block the page. */
const REQUEST_TIMEOUT_MS = 30000;

/** Sends a request with the shopper's token, like `requestAsShopper`. Throws if there is no response in 30 seconds. */
export function* requestWithTimeout<Query, Result>(
  ...request: Parameters<typeof requestAsShopper<Query, Result>>
): SagaGenerator<Result> {
  return yield* withTimeout(REQUEST_TIMEOUT_MS, () => requestAsShopper(...request));
}

/** Fulfilled when the previous request of the queue has ended, or after 30 seconds. It never rejects. */
let previousRequest: Promise<unknown> = Promise.resolve();

/**
 * Sends a request when the previous one of this queue has ended. All requests that change the address, the store or the
 * delivery mode of the order use this queue, because the backend keeps the choice that arrives last. A request that is
 * on its way can't be stopped, even if the shopper goes back and chooses something else.
 */
export function* requestInQueue<Query, Result>(
  send: (query: Query, shopper: Shopper) => Promise<Result>,
  query: Query,
): SagaGenerator<Result> {
  // Only one caller waits here at a time, because the loading overlay then blocks the page. If the shopper leaves the
  // checkout, the caller is cancelled.
  yield* call(() => previousRequest);
  const sendAndRemember = (sentQuery: Query, shopper: Shopper) => {
    const response = send(sentQuery, shopper);
    previousRequest = Promise.race([response, wait(REQUEST_TIMEOUT_MS)]).catch(() => {});
    return response;
  };
  return yield* requestWithTimeout(sendAndRemember, query);
}
