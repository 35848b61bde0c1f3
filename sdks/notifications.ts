import { AndroidConfig, type ConfigPlugin, withPlugins } from 'expo/config-plugins';

/** Lets the app ask for the permission to show notifications. */
const withNotifications: ConfigPlugin = (config) =>
  withPlugins(config, [
    [AndroidConfig.Permissions.withPermissions, ['android.permission.POST_NOTIFICATIONS']],
    ['react-native-permissions', { iosPermissions: ['Notifications'] }],
  ]);

export default withNotifications;
