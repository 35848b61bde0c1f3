import * as Application from 'expo-application';
import { Platform } from 'react-native';
import type { Device } from './types';

export const device: Device = {
  version: Application.nativeApplicationVersion ?? '',
  buildNumber: Application.nativeBuildVersion ?? '',
  uniqueId: async () =>
    Platform.OS === 'ios' ? ((await Application.getIosIdForVendorAsync()) ?? '') : Application.getAndroidId(),
};
