/** Gives up on an answer after so many milliseconds, and ends the request. */
export async function inTime<Answer>(ask: (signal: AbortSignal) => Promise<Answer>, milliseconds: number) {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), milliseconds);
  try {
    return await ask(abort.signal);
  } finally {
    clearTimeout(timer);
  }
}
