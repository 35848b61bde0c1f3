/**
 * Length of the steps in which a timeout is counted. With one long timer, a phone that wakes up after an hour would
 * report a timeout before it reads the response that has arrived. With short steps, only the current step is over.
 */
const TIMER_STEP_MS = 5000;

/**
 * Calls `onEnd` after the given time. Counts in short steps, so that time during which the phone sleeps doesn't count.
 * Returns a function that stops the countdown.
 */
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
 * Sends a request. If it takes longer than the given time, aborts it and throws a `TypeError`, like a lost connection.
 * Time during which the phone sleeps doesn't count.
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
    // Don't wait for the aborted request to end, because Android never ends a request whose body it is reading.
    return await Promise.race([sendRequest(abortController.signal), timeout]);
  } finally {
    stopCountdown();
  }
}
