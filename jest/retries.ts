const firstResponses = new WeakMap<AbortSignal, Promise<Response>>();

export const retrySettings = {
  /** Whether the app's retries are sent to the sandbox. If not, the app receives the first response again. */
  sendToSandbox: false,
};

/**
 * Sends a request to the sandbox, unless it is a retry by the app. A retry gets the first response again, so a test needs
 * to simulate only one error to make the request fail. A retry has the same signal as the first request.
 */
export function sendUnlessRetry(
  signal: AbortSignal | null | undefined,
  sendRequest: () => Promise<Response>,
) {
  if (!signal || retrySettings.sendToSandbox) return sendRequest();
  const firstResponse = firstResponses.get(signal);
  if (firstResponse) return firstResponse;
  const response = sendRequest();
  const copy = response.then((original) => original.clone());
  // If the request fails and isn't retried, nothing else handles the error of the copy.
  copy.catch(() => {});
  firstResponses.set(signal, copy);
  return response;
}

/** Sends the lost request to the sandbox, but only once. Undefined if no connection has been lost. */
let sendOnce: (() => Promise<unknown>) | undefined;

/** Lets the sandbox process a request whose connection was lost. Replaces the app's delay before a retry. */
export const sendLostRequest = async () => sendOnce?.();

/**
 * Simulates that the connection is lost during the next request to a URL that contains `urlPart`. The app gets an error
 * at once. The sandbox processes the request before the app retries it, or earlier if the test calls the returned
 * function.
 */
export function loseConnectionDuring(urlPart: string) {
  const { fetch } = globalThis;
  const mockedFetch = jest.spyOn(globalThis, 'fetch').mockImplementation((...request) => {
    const [url] = request;
    if (!String(url).includes(urlPart)) return fetch(...request);
    mockedFetch.mockRestore();
    let response: Promise<unknown> | undefined;
    sendOnce = () => {
      response ??= fetch(...request);
      return response;
    };
    return Promise.reject(new TypeError('Network request failed'));
  });
  return sendLostRequest;
}
