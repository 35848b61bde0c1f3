import {
  Accuracy,
  enableNetworkProviderAsync,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  getLastKnownPositionAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';
import { Alert, Platform } from 'react-native';
import { logForDeveloper } from '@/platform/log';
import type { PositionRequest, PositionResult } from './types';

// Error codes, the same as in browsers.
const PERMISSION_DENIED = 1;
const UNAVAILABLE = 2;
const TIMEOUT = 3;

const createErrorResult = (code: number, message: string): PositionResult => ({
  location: null,
  error: { code, message },
});

/** Returns the phone's last position if it's recent and precise enough. Otherwise waits for a new one. */
async function getRecentOrNewPosition({
  enableHighAccuracy,
  maximumAge,
  skipsSettingsDialog,
}: PositionRequest): Promise<PositionResult> {
  // `requiredAccuracy` is in metres.
  const { accuracy, requiredAccuracy } = enableHighAccuracy
    ? { accuracy: Accuracy.High, requiredAccuracy: 100 }
    : { accuracy: Accuracy.Balanced, requiredAccuracy: 1000 };
  const lastKnown = await getLastKnownPositionAsync({ maxAge: maximumAge, requiredAccuracy });
  const options = { accuracy, mayShowUserSettingsDialog: !skipsSettingsDialog };
  const { latitude, longitude } = (lastKnown ?? (await getCurrentPositionAsync(options))).coords;
  return { location: { latitude, longitude }, error: null };
}

/** Explains why the app needs the position. Resolves with true if the shopper agrees. */
const askToSharePosition = () =>
  new Promise<boolean>((resolve) => {
    const createButton = (text: string, hasAgreed = false) => ({ text, onPress: () => resolve(hasAgreed) });
    Alert.alert(
      'Location Permission',
      'This will help us easily find your address for deliveries and allow you to find a store nearby.',
      [createButton('Ask Me Later'), createButton('Cancel'), createButton('OK', true)],
      { cancelable: true, onDismiss: () => resolve(false) },
    );
  });

/**
 * Asks the shopper for the permission to read the position, and returns whether they give it. Android shows its dialog
 * at most twice, so the app explains the reason before the second time.
 */
async function requestPermission() {
  if (Platform.OS === 'android') {
    const { status, canAskAgain } = await getForegroundPermissionsAsync();
    const isSecondTime = status === 'denied' && canAskAgain;
    if (isSecondTime) {
      const hasAgreed = await askToSharePosition();
      if (!hasAgreed) return false;
    }
  }
  return (await requestForegroundPermissionsAsync()).granted;
}

/** Returns the phone's position. Asks for the permission first if needed. This time doesn't count for the timeout. */
export async function getCurrentPosition(request: PositionRequest): Promise<PositionResult> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    if (!(await requestPermission()))
      return createErrorResult(PERMISSION_DENIED, 'The shopper does not share the position');
    // On Android, this may ask the shopper to turn on location.
    if (!request.skipsSettingsDialog) await enableNetworkProviderAsync();
    const timeout = new Promise<PositionResult>((resolve) => {
      timer = setTimeout(() => resolve(createErrorResult(TIMEOUT, 'No position in time')), request.timeout);
    });
    return await Promise.race([getRecentOrNewPosition(request), timeout]);
  } catch (error) {
    logForDeveloper(error);
    return createErrorResult(UNAVAILABLE, 'No position available');
  } finally {
    clearTimeout(timer);
  }
}
