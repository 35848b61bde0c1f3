/**
 * The timeout is counted in steps of this length. A phone stops its timers while it sleeps. When it wakes up, overdue
 * timers run before the responses that have arrived are read, so one long timer would discard them.
 */
const TIMER_STEP_MS = 5000;

/** Calls `onEnd` after the given time. Returns a function that stops the countdown. */
function startCountdown(milliseconds: number, onEnd: () => void) {
  let timer: ReturnType<typeof setTimeout>;
  const countDown = (remaining: number) => {
    const isLastStep = remaining <= TIMER_STEP_MS;
    const nextStep = isLastStep ? onEnd : () => countDown(remaining - TIMER_STEP_MS);
    timer = setTimeout(nextStep, Math.min(remaining, TIMER_STEP_MS));
  };
  countDown(milliseconds);
  return () => clearTimeout(timer);
}

/**
 * Sends a request. After the timeout, aborts it and throws a `TypeError`, like a lost connection. Time during which the
 * phone sleeps doesn't count. Throws without waiting for the request to end, because Android never aborts a request
 * whose body is being read.
 */
export async function withAbortTimeout<Result>(
  sendRequest: (signal: AbortSignal) => Promise<Result>,
  milliseconds: number,
) {
  const abortController = new AbortController();
  let stopCountdown = () => {};
  const timeout = new Promise<never>((_, reject) => {
    stopCountdown = startCountdown(milliseconds, () => {
      reject(new TypeError('No answer in time'));
      abortController.abort();
    });
  });
  try {
    return await Promise.race([sendRequest(abortController.signal), timeout]);
  } finally {
    stopCountdown();
  }
}
