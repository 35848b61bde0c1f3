/** Timeouts for sagas whose requests may never get a response. */
import { call, delay, race, type SagaGenerator } from 'typed-redux-saga';
import { logFailure } from '@/platform/log';

const TIMER_STEP_MS = 1000;

/**
 * Waits for the given time, but doesn't count the time during which the phone sleeps. With one long delay, a phone that
 * wakes up after an hour would report a timeout before it reads the response that has arrived.
 */
export function* delayWhileAwake(milliseconds: number): SagaGenerator<true> {
  for (let remaining = milliseconds; remaining > 0; remaining -= TIMER_STEP_MS) {
    yield* delay(Math.min(remaining, TIMER_STEP_MS));
  }
  return true;
}

/** Runs the work. If it takes longer than the given time, cancels it and throws an error. */
export function* withTimeout<Result>(
  milliseconds: number,
  work: () => SagaGenerator<Result>,
): SagaGenerator<Result> {
  const { result, isTimeout } = yield* race({
    result: call(work),
    isTimeout: delayWhileAwake(milliseconds),
  });
  if (isTimeout) throw new Error('No answer in time');
  return result as Result;
}

/** Pauses before the first, second and third attempt. A phone that has just reconnected may need a moment. */
const PAUSES_BEFORE_ATTEMPTS_MS = [0, 500, 1500];
const ATTEMPT_TIMEOUT_MS = 10000;

/** Sends a request up to three times, until one attempt succeeds. Returns undefined if all three fail. */
export function* tryRepeatedly<Result>(
  logLabel: string,
  sendRequest: () => SagaGenerator<Result>,
): SagaGenerator<Result | undefined> {
  for (const pause of PAUSES_BEFORE_ATTEMPTS_MS) {
    yield* delay(pause);
    try {
      return yield* withTimeout(ATTEMPT_TIMEOUT_MS, sendRequest);
    } catch (error) {
      logFailure(`${logLabel}:`, error);
    }
  }
  return undefined;
}
