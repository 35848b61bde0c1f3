/** The short vibration that comes with every message. */
import { Platform, Vibration } from 'react-native';
import { logFailure } from '@/platform/log';

/** In milliseconds; a list is pause, vibration, pause and so on. */
const VIBRATIONS: Readonly<Record<string, number | number[]>> = {
  error: [0, 100, 50, 100],
  success: [0, 50, 50, 50],
  warning: [0, 75, 50, 75],
  grey_info: Platform.OS === 'android' ? 100 : 50,
};
const USUAL = 100;

let enabled = true;

export const haptics = {
  triggerHapticFeedback(type: string) {
    if (!enabled) return;
    try {
      Vibration.vibrate(VIBRATIONS[type] ?? USUAL);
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
