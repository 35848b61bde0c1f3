/** One build is one shop: BUILD_CONCEPT names the shop, and SETTINGS the file in settings/ that supplies it. */
import 'tsx/cjs';
import type { ExpoConfig } from 'expo/config';
import { linkedSdks } from './sdks';
import { build, version } from './src/config/release.json';
import type { ConceptKey, PerConcept, Settings } from './src/config/settings';
import { paletteOf } from './src/ui/theme/palettes';

const SHOPS: PerConcept<{ name: string; description: string }> = {
  auralis: { name: 'Auralis', description: 'Fashion and beauty for the whole family.' },
  torvo: { name: 'Torvo', description: 'Fashion at prices that fit.' },
  nesterra: { name: 'Nesterra', description: 'Furniture, décor and everything else for your home.' },
  pemmi: { name: 'Pemmi', description: 'Clothes, toys and care products for babies and kids.' },
};

const { BUILD_CONCEPT = 'auralis', SETTINGS = 'sandbox' } = process.env;
if (!Object.hasOwn(SHOPS, BUILD_CONCEPT))
  throw new Error(`There is no shop "${BUILD_CONCEPT}" (BUILD_CONCEPT).`);
const concept = BUILD_CONCEPT as ConceptKey;
const { name, description } = SHOPS[concept];
const { settings }: { settings: Settings } = require(`./settings/${SETTINGS}`);

const { primary, background } = paletteOf(concept);
const splashColor = concept === 'torvo' ? primary.main : background.white;

const id = `com.kelvara.${concept}`;
const scheme = `kv${concept}in`;
const hosts = [settings.webShopHosts[concept], ...(settings.linkHosts?.[concept] ?? [])];
const getImagePath = (file: string) => `./assets/${concept}/${file}.png`;
const createAndroidIcon = (file: string) => ({
  foregroundImage: getImagePath(`${file}-android`),
  backgroundColor: primary.main,
});
const createIntentFilter = (...data: { scheme: string; host?: string }[]) => ({
  action: 'VIEW',
  category: ['BROWSABLE', 'DEFAULT'],
  data,
});

const config: ExpoConfig = {
  name,
  slug: concept,
  version,
  scheme,
  orientation: 'portrait',
  icon: getImagePath('icon'),
  primaryColor: primary.main,
  ios: {
    bundleIdentifier: id,
    buildNumber: String(build),
    associatedDomains: hosts.map((host) => `applinks:${host}`),
    infoPlist: {
      // Each screen says whether the status bar above it is light or dark.
      UIViewControllerBasedStatusBarAppearance: true,
      // A held picture of a web page offers this by itself, and iOS ends an app that can't say why.
      NSPhotoLibraryAddUsageDescription: `${name} needs access to save images to your photos.`,
      // As with motion, below.
      NSPhotoLibraryUsageDescription: `${name} needs access to your photos so that you can send us some.`,
      // The sandbox runs on this machine, without a certificate.
      ...(settings.sandbox && { NSAppTransportSecurity: { NSAllowsLocalNetworking: true } }),
    },
  },
  android: {
    package: id,
    versionCode: build,
    adaptiveIcon: createAndroidIcon('icon'),
    // What the app stores is encrypted with a key that never leaves the phone.
    allowBackup: false,
    // Every new project asks for these; a shop has no use for them.
    blockedPermissions: ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE', 'SYSTEM_ALERT_WINDOW'].map(
      (permission) => `android.permission.${permission}`,
    ),
    intentFilters: [
      { ...createIntentFilter(...hosts.map((host) => ({ scheme: 'https', host }))), autoVerify: true },
      // Named again here: under the members' icon, Android knows these filters only.
      createIntentFilter({ scheme }),
    ],
  },
  web: {
    output: 'single',
    bundler: 'metro',
    favicon: getImagePath('icon'),
    description,
    themeColor: splashColor,
  },
  plugins: [
    ['expo-splash-screen', { image: getImagePath('splash'), imageWidth: 200, backgroundColor: splashColor }],
    [
      'expo-alternate-app-icons',
      [
        {
          name: 'MemberAppIcon',
          ios: getImagePath('member-icon'),
          android: createAndroidIcon('member-icon'),
        },
      ],
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission: `${name} uses your location to show delivery options and stores near you.`,
        locationAlwaysPermission: false,
        locationAlwaysAndWhenInUsePermission: false,
        // Never asked for, but the package has code for it, and Apple takes no such app without a reason.
        motionUsagePermission: `${name} doesn't use data about your motion.`,
      },
    ],
    [
      'expo-camera',
      {
        cameraPermission: `${name} uses your camera to scan product barcodes in our stores.`,
        // For a film that is taken in a web page's form: iOS ends an app that can't say why.
        microphonePermission: `${name} uses your microphone when you record a video to send to us.`,
        recordAudioAndroid: false,
      },
    ],
    ['expo-secure-store', { faceIDPermission: false, configureAndroidBackup: false }],
    './sdks/privacy',
    './sdks/latestIntent',
    './sdks/connections',
    ['./sdks/buildTools', { SETTINGS, BUILD_CONCEPT }],
    './sdks/linkTargets',
    // Above the SDKs, so it writes after them: they look for the lines that scenes take away.
    [
      'expo-build-properties',
      {
        android: { usesCleartextTraffic: Boolean(settings.sandbox) },
        ios: {
          // Built with Xcode 27, an app without scenes is ended by iOS at its start.
          enableSceneSupport: true,
          // Firebase's code for iOS comes as frameworks.
          ...(linkedSdks.firebase && { useFrameworks: 'static', forceStaticLinking: ['RNFBApp'] }),
        },
      },
    ],
    ...Object.values(linkedSdks).flat(),
    ...(linkedSdks.branch ? [] : ['./sdks/withoutBranch']),
  ],
  experiments: { reactCompiler: true },
};

export default config;
