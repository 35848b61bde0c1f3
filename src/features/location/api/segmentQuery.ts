/** Creates the parameters of requests for personalised content: one `sg` for each segment, then `geosegment`. */
export const createSegmentQuery = (segments: readonly string[] = [], geoSegment = '') => ({
  sg: segments,
  geosegment: geoSegment || undefined,
});

/** Names under which the web shop uses this code. */
export { createSegmentQuery as convertUserSegmentArrayToQueryParam };
