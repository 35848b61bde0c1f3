export const BUILD_CONCEPT = 'torvo';
