/** How every personalised request says for whom it asks: `sg` once for each segment, then `geosegment`. */
export const convertUserSegmentArrayToQueryParam = (segments: readonly string[] = [], geoSegment = '') => ({
  sg: segments,
  geosegment: geoSegment || undefined,
});
