const heldResponses: { match: string; times: number; release: Promise<void> }[] = [];

/**
 * Holds back the next response to a URL that contains `match`, or the next few responses. Returns a function that
 * releases them, and waits until the app has processed them.
 */
export function holdResponse(match: string, times = 1) {
  let releaseResponses = () => {};
  const release = new Promise<void>((resolve) => {
    releaseResponses = resolve;
  });
  heldResponses.push({ match, times, release });
  return async () => {
    releaseResponses();
    // The app processes a response in several steps, each of which begins after the previous one has ended.
    for (let step = 0; step < 50; step++) await new Promise(setImmediate);
  };
}

/** Waits until the response to a request may reach the app. */
export function waitForRelease(url: string) {
  const isRequestOfTest = url.startsWith('http://sandbox/');
  if (isRequestOfTest) return;
  const heldResponse = heldResponses.find(({ match, times }) => times > 0 && url.includes(match));
  if (heldResponse) heldResponse.times--;
  return heldResponse?.release;
}
