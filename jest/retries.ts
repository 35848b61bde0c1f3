/** The first response to each request, by the signal that can abort the request. */
const firstResponses = new WeakMap<AbortSignal, Promise<Response>>();

export const retries = {
  /** Whether the app's retries are sent to the sandbox. If not, the app receives the first response again. */
  areSentToSandbox: false,
};

/**
 * Sends a request to the sandbox, unless it is a retry by the app. A retry gets the first response again, so a test needs
 * to simulate only one error to make the request fail. The app uses the same signal for a request and its retry, so a
 * known signal means that the request is a retry.
 */
export function sendUnlessRetry(
  signal: AbortSignal | null | undefined,
  sendRequest: () => Promise<Response>,
) {
  if (!signal || retries.areSentToSandbox) return sendRequest();
  const firstResponse = firstResponses.get(signal);
  const isRetry = firstResponse !== undefined;
  if (isRetry) return firstResponse;
  const response = sendRequest();
  const copy = response.then((original) => original.clone());
  // If the request fails and isn't retried, nothing else handles the error of the copy.
  copy.catch(() => {});
  firstResponses.set(signal, copy);
  return response;
}

/** Sends the lost request to the sandbox, but only once. Undefined if no request has been lost. */
let deliverOnce: (() => Promise<unknown>) | undefined;

/**
 * Sends the lost request to the sandbox after all. `jest/setup.ts` calls this in place of the app's delay before a retry,
 * so the sandbox has processed the lost request when the retry arrives.
 */
export const deliverLostRequest = async () => deliverOnce?.();

/**
 * Simulates that the connection is lost during the next request to a URL that contains `urlPart`. The app gets a network
 * error at once. The sandbox processes the request just before the app's retry, or when the test calls the returned
 * function.
 */
export function loseNextRequest(urlPart: string) {
  const { fetch } = globalThis;
  const mockedFetch = jest.spyOn(globalThis, 'fetch').mockImplementation((...request) => {
    const [url] = request;
    if (!String(url).includes(urlPart)) return fetch(...request);
    mockedFetch.mockRestore();
    let response: Promise<unknown> | undefined;
    deliverOnce = () => {
      response ??= fetch(...request);
      return response;
    };
    return Promise.reject(new TypeError('Network request failed'));
  });
  return deliverLostRequest;
}
