/** Number of failed requests and postponed refreshes. Requests that the backend has rejected don't count. */
export const missedUpdates = { count: 0 };

/**
 * Makes the visible page refresh a little later, because it refreshes again while the count grows. Call this after a
 * failed request, or if a background refresh would disturb something that the shopper is doing. Components must not
 * change the count directly, because React Compiler would turn it into NaN there.
 */
export const countMissedUpdate = () => void missedUpdates.count++;
