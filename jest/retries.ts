const firstResponses = new WeakMap<AbortSignal, Promise<Response>>();

export const retrySettings = {
  /** Whether the app's retries are sent to the sandbox. If not, the app receives the first response again. */
  sendToSandbox: false,
};

/**
 * Sends a request to the sandbox. For a retry of the app, returns the first response again instead. So a test needs to
 * simulate only one error to make the request fail. A retry is recognised by its signal, which is that of the first
 * request.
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
  copy.catch(() => {});
  firstResponses.set(signal, copy);
  return response;
}

let sendLostRequest: (() => Promise<unknown>) | undefined;

/** Lets the sandbox process the request whose response was lost. Replaces the app's delay before a retry. */
export const processLostRequest = async () => sendLostRequest?.();

/**
 * Simulates that the connection is lost during the next request to a URL that contains `match`. The app gets an error at
 * once. The sandbox processes the request before the app retries it, or earlier if the test calls the returned function.
 */
export function loseConnectionDuring(match: string) {
  const { fetch } = globalThis;
  const mockedFetch = jest.spyOn(globalThis, 'fetch').mockImplementation((...request) => {
    if (!String(request[0]).includes(match)) return fetch(...request);
    mockedFetch.mockRestore();
    let response: Promise<unknown> | undefined;
    sendLostRequest = () => {
      response ??= fetch(...request);
      return response;
    };
    return Promise.reject(new TypeError('Network request failed'));
  });
  return processLostRequest;
}
