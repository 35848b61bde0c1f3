import type { CameraViewProps } from 'expo-camera';
import { View } from 'react-native';

/** The app's camera permission (`given`), and the one that it gets from the shopper when it asks (`answer`). */
export const cameraPermission = {
  given: { granted: true, canAskAgain: true },
  answer: { granted: true, canAskAgain: true },
};

export const Camera = {
  getCameraPermissionsAsync: async () => cameraPermission.given,
  async requestCameraPermissionsAsync() {
    cameraPermission.given = cameraPermission.answer;
    return cameraPermission.given;
  },
};

/** Replaces the camera. A test calls its `onBarcodeScanned` to scan a code. */
export const CameraView = (props: CameraViewProps) => <View testID="camera" {...props} />;
