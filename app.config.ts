/** Configures the native projects. BUILD_CONCEPT selects the shop, and SETTINGS a file in the folder settings. */
import 'tsx/cjs';
import type { ExpoConfig } from 'expo/config';
import { includedSdks } from './sdks';
import { build, version } from './src/config/release.json';
import type { ConceptKey, PerConcept, Settings } from './src/config/settings';
import { createPalette } from './src/ui/theme/palettes';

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

const { primary, background } = createPalette(concept);
const splashColor = concept === 'torvo' ? primary.main : background.white;

const id = `com.kelvara.${concept}`;
const scheme = `kv${concept}in`;
const hosts = [settings.webShopHosts[concept], ...(settings.linkHosts?.[concept] ?? [])];
const getImagePath = (imageName: string) => `./assets/${concept}/${imageName}.png`;
const createAndroidIcon = (imageName: string) => ({
  foregroundImage: getImagePath(`${imageName}-android`),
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
      // Each screen chooses a light or dark status bar.
      UIViewControllerBasedStatusBarAppearance: true,
      // Web pages offer to save an image after a long press. iOS would end the app if this text didn't give a reason.
      NSPhotoLibraryAddUsageDescription: `${name} needs access to save images to your photos.`,
      // The app never asks for this permission. Apple requires a reason because a package contains code that could ask.
      NSPhotoLibraryUsageDescription: `${name} needs access to your photos so that you can send us some.`,
      // The sandbox runs on the developer's machine, without a certificate.
      ...(settings.sandbox && { NSAppTransportSecurity: { NSAllowsLocalNetworking: true } }),
    },
  },
  android: {
    package: id,
    versionCode: build,
    adaptiveIcon: createAndroidIcon('icon'),
    // A backup would be useless, because the stored data is encrypted with a key that never leaves the phone.
    allowBackup: false,
    // New projects ask for these permissions by default, but the app doesn't need them.
    blockedPermissions: ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE', 'SYSTEM_ALERT_WINDOW'].map(
      (permission) => `android.permission.${permission}`,
    ),
    intentFilters: [
      { ...createIntentFilter(...hosts.map((host) => ({ scheme: 'https', host }))), autoVerify: true },
      // Expo adds this filter by itself, but only for the normal icon. Without this line, links with the app's own scheme
      // wouldn't open an app with the members' icon.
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
        // The app never asks for this permission. Apple requires a reason because the package contains code that could.
        motionUsagePermission: `${name} doesn't use data about your motion.`,
      },
    ],
    [
      'expo-camera',
      {
        cameraPermission: `${name} uses your camera to scan product barcodes in our stores.`,
        // Web pages may let the shopper record a video. iOS would end the app if this text didn't give a reason.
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
    // Expo runs the plugins in reverse order. This one is listed before the SDKs' plugins because it must run after them:
    // it removes lines that they look for.
    [
      'expo-build-properties',
      {
        android: { usesCleartextTraffic: Boolean(settings.sandbox) },
        ios: {
          // If an app was built with Xcode 27 and doesn't support scenes, iOS ends it at its start.
          enableSceneSupport: true,
          // Firebase's code for iOS consists of frameworks.
          ...(includedSdks.firebase && { useFrameworks: 'static', forceStaticLinking: ['RNFBApp'] }),
        },
      },
    ],
    ...Object.values(includedSdks).flat(),
    ...(includedSdks.branch ? [] : ['./sdks/withoutBranch']),
  ],
  experiments: { reactCompiler: true },
};

export default config;
