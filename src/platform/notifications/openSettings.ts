import { Linking, Platform } from 'react-native';

/** Opens the app's page in the phone's settings. */
export const openSettings = () =>
  Platform.OS === 'ios' ? Linking.openURL('app-settings:') : Linking.openSettings();
