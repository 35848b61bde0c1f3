/** Timeouts for sagas whose requests may never get a response. */
import { call, delay, race, type SagaGenerator } from 'typed-redux-saga';
import { logFailure } from '@/platform/log';

const TIMER_STEP_MS = 1000;

/**
 * Waits for so many milliseconds, not counting the time during which the phone sleeps. A phone that wakes up runs
 * overdue timers before it reads the responses that have arrived, so one long delay would make a timeout discard them.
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

/** Pauses before each attempt, because a phone that has just reconnected may need a moment. */
const RETRY_DELAYS_MS = [0, 500, 1500];
const ATTEMPT_TIMEOUT_MS = 10000;

/** Sends a request up to three times. Returns undefined and logs the errors if all attempts fail. */
export function* retryWithTimeout<Result>(
  logLabel: string,
  sendRequest: () => SagaGenerator<Result>,
): SagaGenerator<Result | undefined> {
  for (const pause of RETRY_DELAYS_MS) {
    yield* delay(pause);
    try {
      return yield* withTimeout(ATTEMPT_TIMEOUT_MS, sendRequest);
    } catch (error) {
      logFailure(`${logLabel}:`, error);
    }
  }
  return undefined;
}
