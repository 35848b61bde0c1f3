const firstResponses = new WeakMap<AbortSignal, Promise<Response>>();

/** Set `reachesSandbox` to send retries to the sandbox. Otherwise, they get the response of the first request. */
export const retrySettings = { reachesSandbox: false };

/**
 * Sends a request. If the app retries it, returns the first response again, so that a test needs only one simulated
 * error to make the request fail. A retry has the same signal as the first request.
 */
export function repeatFirstResponse(
  signal: AbortSignal | null | undefined,
  sendRequest: () => Promise<Response>,
) {
  if (!signal || retrySettings.reachesSandbox) return sendRequest();
  const firstResponse = firstResponses.get(signal);
  if (firstResponse) return firstResponse;
  const response = sendRequest();
  const copy = response.then((original) => original.clone());
  copy.catch(() => {});
  firstResponses.set(signal, copy);
  return response;
}

let finishRequest = async (): Promise<unknown> => undefined;

/** Replaces the app's delay before a retry. Waits until the sandbox has completed the lost request. */
export const finishLostRequest = () => finishRequest();

/**
 * Loses the connection during the next request to a URL that contains `match`. The sandbox completes that request while
 * the app waits before its retry, or earlier if the test calls the returned function.
 */
export function loseConnectionDuring(match: string) {
  const { fetch } = globalThis;
  const mockedFetch = jest.spyOn(globalThis, 'fetch').mockImplementation((...request) => {
    if (!String(request[0]).includes(match)) return fetch(...request);
    mockedFetch.mockRestore();
    let response: Promise<unknown> | undefined;
    finishRequest = () => {
      response ??= fetch(...request);
      return response;
    };
    return Promise.reject(new TypeError('Network request failed'));
  });
  return () => finishRequest();
}
