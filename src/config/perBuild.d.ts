/** Modules that differ from build to build; metro.config.js and jest.config.js say which file stands for each. */

/** src/config/concept/<BUILD_CONCEPT>.ts */
declare module 'build:concept' {
  export const BUILD_CONCEPT: import('./settings').ConceptKey;
}

/** settings/<SETTINGS>.ts, the sandbox's unless told otherwise. */
declare module 'build:settings' {
  export const settings: import('./settings').Settings;
}
