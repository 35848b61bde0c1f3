const heldResponses: { match: string; times: number; arrival: Promise<void> }[] = [];

/**
 * Keeps the next answers of an address on their way until the test calls what this gives. Whoever awaits that call finds
 * what the app has made of them.
 */
export function hold(match: string, times = 1) {
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  heldResponses.push({ match, times, arrival });
  return async () => {
    arrive();
    for (let turn = 0; turn < 50; turn++) await new Promise(setImmediate);
  };
}

/** When an answer to this address may reach the app. What tests ask the sandbox itself is never held. */
export function waitForRelease(url: string) {
  if (url.startsWith('http://sandbox/')) return;
  const one = heldResponses.find(({ match, times }) => times > 0 && url.includes(match));
  if (one) one.times--;
  return one?.arrival;
}
