/**
 * Configures the social network's SDK on Android. The Expo plugin in its package isn't used, because it would change the
 * iOS project as well.
 */
import { type ConfigPlugin, withPlugins } from 'expo/config-plugins';
import {
  withFacebookAppIdString,
  withFacebookManifest,
} from 'react-native-fbsdk-next/plugin/build/withFacebookAndroid';
import type { ServiceKeyRecord } from '../src/config/settings';

const withFacebook: ConfigPlugin<ServiceKeyRecord['f']> = (config, { appId, cT }) => {
  const props = {
    appID: appId,
    clientToken: cT,
    isAutoInitEnabled: true,
    // The app itself decides which events it reports.
    autoLogAppEventsEnabled: false,
    advertiserIDCollectionEnabled: false,
  };
  return withPlugins(config, [
    [withFacebookAppIdString, props],
    [withFacebookManifest, props],
  ]);
};

export default withFacebook;
