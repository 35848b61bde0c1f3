import { AndroidConfig, type ConfigPlugin, withAndroidManifest, withPlugins } from 'expo/config-plugins';
import type { FirebaseFiles } from '../src/config/settings';
import { withIosPushes } from './pushes';

const UNUSED_SERVICES = [
  // Android hands a push to one service only, and that is the marketing SDK's.
  'ReactNativeFirebaseMessagingService',
  // It would start the app's code for every push, and nothing there waits for one in the background.
  'ReactNativeFirebaseMessagingHeadlessService',
].map((name) => `io.invertase.firebase.messaging.${name}`);

const withoutUnusedServices: ConfigPlugin = (config) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    const manifest = AndroidConfig.Manifest.ensureToolsAvailable(modResults);
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest);
    const others = application.service?.filter(({ $ }) => !UNUSED_SERVICES.includes($['android:name'])) ?? [];
    const removed = UNUSED_SERVICES.map((name) => ({ $: { 'android:name': name, 'tools:node': 'remove' } }));
    application.service = [...others, ...removed];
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
        // The timings would also tell Google the address of every request, and some hold the shopper's own.
        infoPlist: { ...config.ios?.infoPlist, firebase_performance_instrumentation_enabled: false },
      },
    },
    // The plugin of the timings is left out: on Android, that alone is what reports the requests.
    [withIosPushes, withoutUnusedServices, ['@react-native-firebase/app', { ios: { disableSPM: true } }]],
  );

export default withFirebase;
