/**
 * Simulated faults, for tests and developers. A fault makes the next requests to a URL fail, arrive late or lose their
 * connection.
 */

export interface Fault {
  /** Part of the URL that the app requests. */
  match: string;
  /** Number of requests that the fault affects. */
  times: number;
  status?: number;
  body?: unknown;
  delayMs?: number;
  /**
   * When to drop the connection: before or after the sandbox handles the request. If "after" is combined with a
   * `status`, the app gets this error status instead, although the sandbox has handled the request.
   */
  drop?: 'before' | 'after';
}

/**
 * Header that marks a response as dropped. Instead of sending such a response, the server drops the connection. In
 * tests, `fetch` fails.
 */
export const DROPPED_RESPONSE_HEADER = 'x-sandbox-lost';
const createDroppedResponse = () =>
  new Response(null, { status: 502, headers: { [DROPPED_RESPONSE_HEADER]: 'yes' } });

let activeFaults: (Fault & { requestsLeft: number })[] = [];
export const addFault = (fault: Fault) => activeFaults.push({ ...fault, requestsLeft: fault.times });
export const clearFaults = () => {
  activeFaults = [];
};

/** Handles a request. If there is a fault for its URL, delays the response, replaces it, or drops the connection. */
export async function withFaults(url: string, handleRequest: () => Promise<Response>): Promise<Response> {
  const fault = activeFaults.find(({ requestsLeft, match }) => requestsLeft > 0 && url.includes(match));
  if (!fault) return handleRequest();
  fault.requestsLeft--;
  const { delayMs, drop, status, body = '' } = fault;
  if (delayMs) await new Promise((resolve) => setTimeout(resolve, delayMs));
  if (drop === 'before') return createDroppedResponse();
  const onlyDelaysResponse = !drop && !status;
  if (onlyDelaysResponse) return handleRequest();
  // The sandbox handles the request, for example by placing the order, but the app doesn't get the response.
  if (drop === 'after') await handleRequest();
  if (!status) return createDroppedResponse();
  return typeof body === 'string' ? new Response(body, { status }) : Response.json(body, { status });
}
