/** The short vibration when a dialog or a toast appears. */
import { Platform, Vibration } from 'react-native';
import { logFailure } from '@/platform/log';

/** Milliseconds by kind of message. In a list, pauses and vibrations take turns, and the first number is a pause. */
const VIBRATIONS: Readonly<Record<string, number | number[]>> = {
  error: [0, 100, 50, 100],
  success: [0, 50, 50, 50],
  warning: [0, 75, 50, 75],
  grey_info: Platform.OS === 'android' ? 100 : 50,
};
const DEFAULT_VIBRATION_MS = 100;

let enabled = true;

export const haptics = {
  triggerHapticFeedback(type: string) {
    if (!enabled) return;
    try {
      Vibration.vibrate(VIBRATIONS[type] ?? DEFAULT_VIBRATION_MS);
    } catch (error) {
      logFailure('Haptic feedback not supported on this device:', error);
    }
  },
  isHapticFeedbackEnabled: () => enabled,
  enableHapticFeedback() {
    enabled = true;
  },
  disableHapticFeedback() {
    enabled = false;
  },
};
