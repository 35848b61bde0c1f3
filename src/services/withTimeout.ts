/** Limits for answers that may never come, or get lost on the way. */
import { call, delay, race, type SagaGenerator } from 'typed-redux-saga';
import { logFailure } from '@/platform/log';

const TICK = 1000;

/**
 * Counts only while the app is awake. A phone halts its timers with the app, and when it wakes fires those that are due
 * before it hands over any answer: one long delay would give up what has been answered by then.
 */
export function* delayWhileAwake(milliseconds: number): SagaGenerator<true> {
  for (let left = milliseconds; left > 0; left -= TICK) yield* delay(Math.min(left, TICK));
  return true;
}

/** Fails after so many milliseconds as if the line were lost. */
export function* withTimeout<Result>(
  milliseconds: number,
  work: () => SagaGenerator<Result>,
): SagaGenerator<Result> {
  const { result, isLate } = yield* race({ result: call(work), isLate: delayWhileAwake(milliseconds) });
  if (isLate) throw new Error('No answer in time');
  return result as Result;
}

/** The line may only just have come back. */
const PAUSES = [0, 500, 1500];
const LONGEST_TRY = 10000;

/** For what only the services can tell. Undefined where they could not be asked in three tries. */
export function* retryWithTimeout<Result>(
  what: string,
  ask: () => SagaGenerator<Result>,
): SagaGenerator<Result | undefined> {
  for (const pause of PAUSES) {
    yield* delay(pause);
    try {
      return yield* withTimeout(LONGEST_TRY, ask);
    } catch (error) {
      logFailure(`${what}:`, error);
    }
  }
  return undefined;
}
