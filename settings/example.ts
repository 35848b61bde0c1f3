/** Made-up settings of a real build: they hold a key for every outside SDK. Copy them to `live.ts` and put yours in. */
import { perConcept, type Settings } from '../src/config/settings';
import { settings as sandbox } from './sandbox';

export const settings: Settings = {
  ...sandbox,
  sandbox: undefined,
  // Whatever is in a build can be read out of it, and no phone needs these two.
  clientCredentials: { ...sandbox.clientCredentials, desktop: { clientSecret: '' }, jwtSecret: '' },
  firebaseFiles: perConcept(() => ({
    android: './settings/example-google-services.json',
    ios: './settings/example-GoogleService-Info.plist',
  })),
  marketingDataCentre: 3,
  linkHosts: perConcept((concept) => (concept === 'pemmi' ? [] : [`${concept}.links.example`])),
};
