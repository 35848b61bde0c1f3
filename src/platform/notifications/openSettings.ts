import { Linking, Platform } from 'react-native';

/** Opens the app's page in the system's settings. */
export const openSettings = () =>
  Platform.OS === 'ios' ? Linking.openURL('app-settings:') : Linking.openSettings();
