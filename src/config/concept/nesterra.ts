export const BUILD_CONCEPT = 'nesterra';
