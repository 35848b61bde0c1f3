/** Shows what the phone's camera sees, and reads barcodes and QR codes. */
import { CameraView, Camera as permissions } from 'expo-camera';
import { StyleSheet } from 'react-native';
import type { CameraPermission, CameraProps } from './types';

export const isCameraAllowed = async () => (await permissions.getCameraPermissionsAsync()).granted;

export async function requestCameraPermission(): Promise<CameraPermission> {
  const { granted, canAskAgain } = await permissions.requestCameraPermissionsAsync();
  if (granted) return 'granted';
  return canAskAgain ? 'denied' : 'blocked';
}

export const Camera = ({ usesFrontCamera, usesTorch, onCode }: CameraProps) => (
  <CameraView
    style={StyleSheet.absoluteFill}
    facing={usesFrontCamera ? 'front' : 'back'}
    enableTorch={usesTorch}
    barcodeScannerSettings={{ barcodeTypes: ['qr', 'ean13', 'ean8', 'code128', 'code39', 'code93'] }}
    onBarcodeScanned={({ data }) => onCode(data)}
  />
);
