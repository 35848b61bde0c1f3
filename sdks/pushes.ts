import type { ConfigPlugin } from 'expo/config-plugins';

/** Lets an iPhone app receive push messages. */
export const withIosPushes: ConfigPlugin = ({ ios, ...config }) => ({
  ...config,
  ios: {
    ...ios,
    // Xcode changes this to "production" for the App Store.
    entitlements: { ...ios?.entitlements, 'aps-environment': 'development' },
    infoPlist: { ...ios?.infoPlist, UIBackgroundModes: ['remote-notification'] },
  },
});
