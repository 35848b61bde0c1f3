/** Number of requests that failed without a response from the backend since the app started. */
export const failedRequests = { count: 0 };

/**
 * Makes the pages refresh again in the next round, because this refresh gave way to something more urgent.
 * A component must call this function instead of increasing the count itself: React Compiler would turn the count into
 * NaN there.
 */
export const postponeRefresh = () => void failedRequests.count++;
