import { settings as example } from '../settings/example';
import { settings as sandbox } from '../settings/sandbox';
import type { ConceptKey, Settings } from '../src/config/settings';
import { getPluginsBySdk } from './';

const SDKS_WITHOUT_KEYS = ['notifications', 'smsCode'];

test.each<[build: string, Settings, ConceptKey, sdks: string[]]>([
  ['a sandbox build', sandbox, 'auralis', []],
  [
    'a build with every key',
    example,
    'auralis',
    ['moengage', 'firebase', 'branch', 'facebook', 'clarity', ...SDKS_WITHOUT_KEYS],
  ],
  [
    'a build of Pemmi, which has fewer keys',
    example,
    'pemmi',
    ['moengage', 'firebase', 'facebook', ...SDKS_WITHOUT_KEYS],
  ],
  [
    "a build without Google's files",
    { ...example, firebaseFiles: undefined },
    'pemmi',
    ['moengage', 'facebook', ...SDKS_WITHOUT_KEYS],
  ],
  [
    'a build without a data centre',
    { ...example, marketingDataCentre: undefined },
    'pemmi',
    ['firebase', 'facebook', ...SDKS_WITHOUT_KEYS],
  ],
])('%s includes the SDKs whose keys are in its settings', (_, settings, concept, sdks) => {
  expect(Object.keys(getPluginsBySdk(settings, concept))).toEqual(sdks);
});
