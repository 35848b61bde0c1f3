import type { CameraViewProps } from 'expo-camera';
import { View } from 'react-native';

/** The phone of a test: whether its shopper lets the app film, and what they say when asked. */
export const consent = {
  given: { granted: true, canAskAgain: true },
  answer: { granted: true, canAskAgain: true },
};

export const Camera = {
  getCameraPermissionsAsync: async () => consent.given,
  async requestCameraPermissionsAsync() {
    consent.given = consent.answer;
    return consent.given;
  },
};

/** Films nothing; a test tells it what it has seen. */
export const CameraView = (props: CameraViewProps) => <View testID="camera" {...props} />;
