import { call, type SagaGenerator } from 'typed-redux-saga';
import { requestAsShopper, type Shopper } from '@/services/session/shopper';
import { wait } from '@/services/wait';
import { withTimeout } from '@/services/withTimeout';

/** A phone may wait for an answer for ever, and the page stays covered meanwhile. */
const REQUEST_TIMEOUT_MS = 30000;

/** Like `requestAsShopper`, for whom the shopper must wait. */
export function* requestWithTimeout<Query, Answer>(
  ...question: Parameters<typeof requestAsShopper<Query, Answer>>
): SagaGenerator<Answer> {
  return yield* withTimeout(REQUEST_TIMEOUT_MS, () => requestAsShopper(...question));
}

let previousRequest: Promise<unknown> = Promise.resolve();

/**
 * For what tells the services how the order reaches the shopper: the last to arrive holds. Whoever goes back ends the
 * worker, but not its request, so the next one is sent after that has ended.
 */
export function* requestInQueue<Query, Answer>(
  ask: (query: Query, shopper: Shopper) => Promise<Answer>,
  query: Query,
): SagaGenerator<Answer> {
  yield* call(() => previousRequest);
  return yield* requestWithTimeout((question: Query, shopper: Shopper) => {
    const answer = ask(question, shopper);
    previousRequest = Promise.race([answer, wait(REQUEST_TIMEOUT_MS)]).catch(() => {});
    return answer;
  }, query);
}
