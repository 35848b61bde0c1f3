import { AndroidConfig, type ConfigPlugin, withAndroidManifest, withPlugins } from 'expo/config-plugins';
import type { FirebaseFiles } from '../src/config/settings';
import { withIosPushes } from './pushes';

const UNUSED_SERVICES = [
  // Android passes a push message to only one service, which must be the marketing SDK's.
  'ReactNativeFirebaseMessagingService',
  // This service would start the app's JavaScript for every push message, but no JavaScript handles them.
  'ReactNativeFirebaseMessagingHeadlessService',
].map((name) => `io.invertase.firebase.messaging.${name}`);

/** Removes the unused services that Firebase's package adds to the Android app. */
const withoutUnusedServices: ConfigPlugin = (config) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    const manifest = AndroidConfig.Manifest.ensureToolsAvailable(modResults);
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest);
    const otherServices =
      application.service?.filter(({ $ }) => !UNUSED_SERVICES.includes($['android:name'])) ?? [];
    const removals = UNUSED_SERVICES.map((name) => ({ $: { 'android:name': name, 'tools:node': 'remove' } }));
    application.service = [...otherServices, ...removals];
    return { ...rest, modResults: manifest };
  });

const withFirebase: ConfigPlugin<FirebaseFiles> = (config, files) =>
  withPlugins(
    {
      ...config,
      android: { ...config.android, googleServicesFile: files.android },
      ios: {
        ...config.ios,
        googleServicesFile: files.ios,
        // Otherwise, Firebase would also send the URL of every request to Google. Some contain the shopper's data.
        infoPlist: { ...config.ios?.infoPlist, firebase_performance_instrumentation_enabled: false },
      },
    },
    // The plugin of Firebase's performance package is left out, because on Android it would report all URLs.
    [withIosPushes, withoutUnusedServices, ['@react-native-firebase/app', { ios: { disableSPM: true } }]],
  );

export default withFirebase;
