export const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

/** Behind a cut line. Tests have one of their own, which takes no time. */
export const waitBeforeRetry = () => wait(1000);
