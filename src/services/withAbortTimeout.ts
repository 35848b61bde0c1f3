/**
 * The timeout is counted in steps of this length. A phone stops its timers while it sleeps. When it wakes up, overdue
 * timers run before the responses that have arrived are read, so one long timer would discard them.
 */
const TIMER_STEP_MS = 5000;

/**
 * Aborts the request and throws a `TypeError`, like a lost connection, after so many milliseconds. Time during which
 * the phone sleeps doesn't count. Throws without waiting for the request to end, because Android never aborts a request
 * whose body is being read.
 */
export async function withAbortTimeout<Result>(
  sendRequest: (signal: AbortSignal) => Promise<Result>,
  milliseconds: number,
) {
  const abortController = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<never>((_, reject) => {
    const abort = () => {
      reject(new TypeError('No answer in time'));
      abortController.abort();
    };
    const countDown = (remaining: number) => {
      const isLastStep = remaining <= TIMER_STEP_MS;
      timer = setTimeout(
        isLastStep ? abort : () => countDown(remaining - TIMER_STEP_MS),
        Math.min(remaining, TIMER_STEP_MS),
      );
    };
    countDown(milliseconds);
  });
  try {
    return await Promise.race([sendRequest(abortController.signal), timeout]);
  } finally {
    clearTimeout(timer);
  }
}
