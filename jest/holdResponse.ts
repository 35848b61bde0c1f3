const heldResponses: { match: string; times: number; release: Promise<void> }[] = [];

/**
 * Holds back the next responses to URLs that contain `match`, until the test calls the returned function. Await that
 * call to give the app time to process them.
 */
export function holdResponse(match: string, times = 1) {
  let releaseResponses = () => {};
  const release = new Promise<void>((resolve) => {
    releaseResponses = resolve;
  });
  heldResponses.push({ match, times, release });
  return async () => {
    releaseResponses();
    for (let turn = 0; turn < 50; turn++) await new Promise(setImmediate);
  };
}

/** Waits until the response to this URL may reach the app. A test's own requests to the sandbox are never held back. */
export function waitForRelease(url: string) {
  if (url.startsWith('http://sandbox/')) return;
  const heldResponse = heldResponses.find(({ match, times }) => times > 0 && url.includes(match));
  if (heldResponse) heldResponse.times--;
  return heldResponse?.release;
}
