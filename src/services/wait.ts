export const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

/** Waits a moment before a request is retried. Tests replace this function, so that they don't have to wait. */
export const waitBeforeRetry = () => wait(1000);
