/** A phone's timers stand still while it sleeps, and all that are due fire when it wakes, before any answer is read. */
const STEP = 5000;

/**
 * Fails after so many milliseconds awake as if the line were lost, and ends the request. It doesn't wait for that to
 * happen: on Android, a body that was being read is never given up.
 */
export async function withAbortTimeout<Answer>(
  ask: (signal: AbortSignal) => Promise<Answer>,
  milliseconds: number,
) {
  const abort = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const lateness = new Promise<never>((_, reject) => {
    const giveUp = () => {
      reject(new TypeError('No answer in time'));
      abort.abort();
    };
    const count = (left: number) => {
      timer = setTimeout(left > STEP ? () => count(left - STEP) : giveUp, Math.min(left, STEP));
    };
    count(milliseconds);
  });
  try {
    return await Promise.race([ask(abort.signal), lateness]);
  } finally {
    clearTimeout(timer);
  }
}
