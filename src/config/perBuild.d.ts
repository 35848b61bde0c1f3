/** Modules that differ between builds. metro.config.js and jest.config.js choose the file for each. */

/** Comes from src/config/concept/<BUILD_CONCEPT>.ts. */
declare module 'build:concept' {
  export const BUILD_CONCEPT: import('./settings').ConceptKey;
}

/** Comes from settings/<SETTINGS>.ts. By default, these are the settings for the sandbox. */
declare module 'build:settings' {
  export const settings: import('./settings').Settings;
}
