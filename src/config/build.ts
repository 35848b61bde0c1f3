/** Which shop this build is, which environment it belongs to, and what every screen is told about its page. */
import { BUILD_CONCEPT } from 'build:concept';
import { settings } from 'build:settings';

export { BUILD_CONCEPT };

/**
 * The build's name decides the environment. Each reader has its own list of the names that mean production:
 * see `serviceKeys`, `apiConfig`, `appApi` and `COMMON_PROD_ENVS_FOR_IMAGE_ENV`.
 */
export const buildInfo = settings.buildInfo;

/** Travels with every route as `props`. */
export const runtimePageProps = {
  country: 'in',
  prefixUrl: '/in/en',
  lang: 'en',
  device: { type: 'phone' },
  publicRuntimeConfig: settings.clientCredentials,
  serverRuntimeConfig: settings.clientCredentials,
} as const;

/** The web shop's own record, which the renewal of a session takes its client secret from. */
export const webRuntimeConfig = {
  prerenderPages: false,
  useFileSystemPublicRoutes: false,
  serverRuntimeConfig: settings.clientCredentials,
  publicRuntimeConfig: settings.clientCredentials,
  images: { domains: settings.imageHosts },
} as const;

/** Settings by country, concept and department; no screen acts on them. */
export const conceptSettings = {
  isMobileNumberVerificationEnabled: { in: true },
  gaConceptName: { torvo: 'TORVO 2.0', auralis: 'AQ 2.0', nesterra: 'NQ 2.0', pemmi: 'PQ 2.0' },
  deptSettings: {
    grendo: { crossAsOnboarding: true, phone: { searchOnTop: true } },
    nesterra: { crossAsOnboarding: true },
  },
} as const;
