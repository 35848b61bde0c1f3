/** Types of modules that differ between builds. metro.config.js and jest.config.js select the files for a build. */

/** The file src/config/concept/<BUILD_CONCEPT>.ts. */
declare module 'build:concept' {
  export const BUILD_CONCEPT: import('./settings').ConceptKey;
}

/** The file settings/<SETTINGS>.ts. By default, these are the settings for the sandbox. */
declare module 'build:settings' {
  export const settings: import('./settings').Settings;
}
