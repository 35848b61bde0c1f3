/**
 * Example settings of a real build, with made-up keys for all outside SDKs. To build an app for the stores, copy this
 * file to `live.ts` and replace the keys.
 */
import { createValuePerConcept, type Settings } from '../src/config/settings';
import { settings as sandbox } from './sandbox';

export const settings: Settings = {
  ...sandbox,
  sandbox: undefined,
  // Anyone can read the settings out of an app, so leave out the secrets that phones don't need.
  clientCredentials: { ...sandbox.clientCredentials, desktop: { clientSecret: '' }, jwtSecret: '' },
  firebaseFiles: createValuePerConcept(() => ({
    android: './settings/example-google-services.json',
    ios: './settings/example-GoogleService-Info.plist',
  })),
  marketingDataCentre: 3,
  linkHosts: createValuePerConcept((concept) => (concept === 'pemmi' ? [] : [`${concept}.links.example`])),
};
