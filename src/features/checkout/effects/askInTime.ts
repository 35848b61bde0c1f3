import { call, type SagaGenerator } from 'typed-redux-saga';
import { askAsShopper, type Shopper } from '@/services/session/shopper';
import { wait } from '@/services/wait';
import { within } from '@/services/within';

/** A phone may wait for an answer for ever, and the page stays covered meanwhile. */
const LONGEST = 30000;

/** Like `askAsShopper`, for whom the shopper must wait. */
export function* askInTime<Query, Answer>(
  ...question: Parameters<typeof askAsShopper<Query, Answer>>
): SagaGenerator<Answer> {
  return yield* within(LONGEST, () => askAsShopper(...question));
}

let lastWord: Promise<unknown> = Promise.resolve();

/**
 * For what tells the services how the order reaches the shopper: the last to arrive holds. Whoever goes back ends the
 * worker, but not its request, so the next one is sent after that has ended.
 */
export function* askInTurn<Query, Answer>(
  ask: (query: Query, shopper: Shopper) => Promise<Answer>,
  query: Query,
): SagaGenerator<Answer> {
  yield* call(() => lastWord);
  return yield* askInTime((question: Query, shopper: Shopper) => {
    const answer = ask(question, shopper);
    lastWord = Promise.race([answer, wait(LONGEST)]).catch(() => {});
    return answer;
  }, query);
}
