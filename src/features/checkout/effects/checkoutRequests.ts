import { call, type SagaGenerator } from 'typed-redux-saga';
import { requestAsShopper, type Shopper } from '@/services/session/shopper';
import { wait } from '@/services/wait';
import { withTimeout } from '@/services/withTimeout';

/** Time limit of a request. Without it, a phone may wait forever, and the loading overlay would block the page. */
const REQUEST_TIMEOUT_MS = 30000;

/** Sends a request with the shopper's token, like `requestAsShopper`. Throws if there is no response in 30 seconds. */
export function* requestWithTimeout<Query, Answer>(
  ...request: Parameters<typeof requestAsShopper<Query, Answer>>
): SagaGenerator<Answer> {
  return yield* withTimeout(REQUEST_TIMEOUT_MS, () => requestAsShopper(...request));
}

let previousRequest: Promise<unknown> = Promise.resolve();

/**
 * Sends a request that changes how the order reaches the shopper, after the previous one of this kind has ended. The
 * backend keeps what arrives last, and a request continues even if the shopper goes back and chooses something else.
 */
export function* requestInQueue<Query, Answer>(
  send: (query: Query, shopper: Shopper) => Promise<Answer>,
  query: Query,
): SagaGenerator<Answer> {
  yield* call(() => previousRequest);
  const sendAndRemember = (sentQuery: Query, shopper: Shopper) => {
    const response = send(sentQuery, shopper);
    previousRequest = Promise.race([response, wait(REQUEST_TIMEOUT_MS)]).catch(() => {});
    return response;
  };
  return yield* requestWithTimeout(sendAndRemember, query);
}
