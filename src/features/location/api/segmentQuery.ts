/** Creates the parameters of requests for personalised content: one `sg` for each segment, then `geosegment`. */
export const convertUserSegmentArrayToQueryParam = (segments: readonly string[] = [], geoSegment = '') => ({
  sg: segments,
  geosegment: geoSegment || undefined,
});
