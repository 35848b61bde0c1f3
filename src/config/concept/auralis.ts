export const BUILD_CONCEPT = 'auralis';
