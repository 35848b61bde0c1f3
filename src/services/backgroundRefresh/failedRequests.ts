/** Number of requests that failed without a response from the backend since the app started. */
export const failedRequests = { count: 0 };

/**
 * Makes the pages refresh again a little later. Call it when a background refresh has to wait for something more
 * urgent. Components mustn't increase the count themselves, because React Compiler would make the result wrong.
 */
export const postponeRefresh = () => void failedRequests.count++;
