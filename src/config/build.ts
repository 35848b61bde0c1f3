/** The shop and the environment of this build, and data that every page gets. */
import { BUILD_CONCEPT } from 'build:concept';
import { settings } from 'build:settings';

export { BUILD_CONCEPT };

/**
 * The build's name decides which environment it uses. Not all code agrees on which names mean production: compare
 * `serviceKeys`, `apiConfig`, `appApi` and `COMMON_PROD_ENVS_FOR_IMAGE_ENV`.
 */
export const buildInfo = settings.buildInfo;

/** Every route gets these properties as `props`. */
export const runtimePageProps = {
  country: 'in',
  prefixUrl: '/in/en',
  lang: 'en',
  device: { type: 'phone' },
  publicRuntimeConfig: settings.clientCredentials,
  serverRuntimeConfig: settings.clientCredentials,
} as const;

/** Configuration of the web shop. The app only reads the client secret from it, which it needs to renew a session. */
export const webRuntimeConfig = {
  prerenderPages: false,
  useFileSystemPublicRoutes: false,
  serverRuntimeConfig: settings.clientCredentials,
  publicRuntimeConfig: settings.clientCredentials,
  images: { domains: settings.imageHosts },
} as const;

/**
 * Settings of the web shop by country, shop and department. The app has them too, but none of its screens reads them.
 */
export const conceptSettings = {
  isMobileNumberVerificationEnabled: { in: true },
  gaConceptName: { torvo: 'TORVO 2.0', auralis: 'AQ 2.0', nesterra: 'NQ 2.0', pemmi: 'PQ 2.0' },
  deptSettings: {
    grendo: { crossAsOnboarding: true, phone: { searchOnTop: true } },
    nesterra: { crossAsOnboarding: true },
  },
} as const;
