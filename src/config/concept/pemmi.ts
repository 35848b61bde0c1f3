export const BUILD_CONCEPT = 'pemmi';
