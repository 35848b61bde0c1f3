/**
 * Number of requests that failed without being rejected by the backend, for example because the connection was lost.
 */
export const failedRequests = { count: 0 };

/**
 * Makes the visible page refresh a little later, as if a request had failed. Call this if a background refresh would
 * disturb something that the shopper is doing. Components must not change the count directly, because React Compiler
 * doesn't support this.
 */
export const postponeRefresh = () => void failedRequests.count++;
