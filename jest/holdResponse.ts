interface HeldResponses {
  urlPart: string;
  /** Number of further responses to hold back. */
  count: number;
  /** Resolves when the test releases the responses. */
  release: Promise<void>;
}

const allHeldResponses: HeldResponses[] = [];

/** The app processes a response in several steps, each of which begins after the previous one has ended. */
async function waitUntilResponsesAreProcessed() {
  for (let step = 0; step < 50; step++) await new Promise(setImmediate);
}

/**
 * Holds back the next response to a URL that contains `urlPart`, or the next `count` responses. Returns a function that
 * releases them, and waits until the app has processed them.
 */
export function holdResponse(urlPart: string, count = 1) {
  let releaseResponses = () => {};
  const release = new Promise<void>((resolve) => {
    releaseResponses = resolve;
  });
  allHeldResponses.push({ urlPart, count, release });
  return async () => {
    releaseResponses();
    await waitUntilResponsesAreProcessed();
  };
}

/**
 * Returns a promise that resolves when a response may reach the app, or undefined if it isn't held back. Each call
 * counts as one held response.
 */
export function getReleasePromise(url: string) {
  // Tests use this address to control the sandbox. The app never does.
  const isSentByTest = url.startsWith('http://sandbox/');
  if (isSentByTest) return;
  const heldResponses = allHeldResponses.find(({ urlPart, count }) => count > 0 && url.includes(urlPart));
  if (heldResponses) heldResponses.count--;
  return heldResponses?.release;
}
