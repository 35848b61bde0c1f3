/** The only road to the developers' console. Others can read it too, on a phone as in a browser. */

/** Tells what failed and the kind of failure. Its message may quote a token, an address or a card. */
export const logFailure = (what: string, error?: unknown) =>
  console.error(what, error instanceof Error ? error.name : 'failed');

/** For what the app itself does: nothing that a shopper typed or a service answered. */
export const logNote = (what: string, ...facts: unknown[]) => console.log(what, ...facts);
