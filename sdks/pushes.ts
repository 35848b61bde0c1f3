import type { ConfigPlugin } from 'expo/config-plugins';

/** What an app for iOS says of itself to be sent push messages. */
export const withIosPushes: ConfigPlugin = ({ ios, ...config }) => ({
  ...config,
  ios: {
    ...ios,
    // Xcode turns it into "production" for the store.
    entitlements: { ...ios?.entitlements, 'aps-environment': 'development' },
    infoPlist: { ...ios?.infoPlist, UIBackgroundModes: ['remote-notification'] },
  },
});
