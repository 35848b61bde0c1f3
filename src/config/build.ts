/** The shop and the environment for which the app was built, and data that every route gets. */
import { BUILD_CONCEPT } from 'build:concept';
import { settings } from 'build:settings';

export { BUILD_CONCEPT };

/**
 * `build` is the name of the environment, such as "uat1" or "www". Several names mean production, but not the same ones
 * everywhere: compare `serviceKeys`, `apiConfig`, `fetchConfiguration` and `COMMON_PROD_ENVS_FOR_IMAGE_ENV`.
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

/** Configuration of the web shop. The app only uses the client secret in it, to renew the access token. */
export const webRuntimeConfig = {
  prerenderPages: false,
  useFileSystemPublicRoutes: false,
  serverRuntimeConfig: settings.clientCredentials,
  publicRuntimeConfig: settings.clientCredentials,
  images: { domains: settings.imageHosts },
} as const;

/** Settings of the web shop by country, shop and department. No screen of the app uses them. */
export const conceptSettings = {
  isMobileNumberVerificationEnabled: { in: true },
  gaConceptName: { torvo: 'TORVO 2.0', auralis: 'AQ 2.0', nesterra: 'NQ 2.0', pemmi: 'PQ 2.0' },
  deptSettings: {
    grendo: { crossAsOnboarding: true, phone: { searchOnTop: true } },
    nesterra: { crossAsOnboarding: true },
  },
} as const;
