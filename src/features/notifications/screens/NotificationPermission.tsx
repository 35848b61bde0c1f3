/** Shows whether the app may send notifications. The shopper changes that in the phone's settings. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { AppState, Platform, Switch, Text, View } from 'react-native';
import { logFailure } from '@/platform/log';
import { notifications } from '@/platform/notifications';
import { openSettings } from '@/platform/notifications/openSettings';
import { createStyles, theme } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';

const { background } = theme.palette;

const INSTRUCTIONS = `To manage notification permissions:

1. Go to your device Settings
2. Select "Apps & notifications"
3. Find and select this app
4. Tap "Notifications"
5. Toggle notifications on or off`;

/** Passes to `setGranted` whether the permission is granted. Does nothing if the phone doesn't know this. */
async function checkNotificationPermission(setGranted: (isGranted: boolean) => void) {
  try {
    const isGranted = await notifications.isGranted();
    if (isGranted !== undefined) setGranted(isGranted);
  } catch (error) {
    logFailure('Error checking notification status:', error);
  }
}

/**
 * Requests the permission to send notifications, and returns whether it is granted. Checks this again when the shopper
 * returns to the page or the app.
 */
function useRequestNotificationPermission() {
  const isFocused = useIsFocused();
  const [isGranted, setGranted] = useState(false);
  useEffect(() => {
    if (!isFocused) return;
    // Requests the permission only when the page opens, not when the app becomes active. On Android, the permission
    // dialog itself puts the app into the background for a moment, so the request would repeat forever.
    notifications.request(['alert', 'sound', 'badge']);
    void checkNotificationPermission(setGranted);
  }, [isFocused]);
  useEffect(() => {
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') void checkNotificationPermission(setGranted);
    });
    return () => listener.remove();
  }, []);
  return { isGranted };
}

/** Opens the phone's settings, because the app can't change the permission itself. */
const openNotificationSettings = () =>
  openSettings().catch((error) => logFailure('cannot open settings', error));

export default function NotificationPermission() {
  const { isGranted } = useRequestNotificationPermission();
  // On Android, `Version` is the API level, not the Android version. It is above 13 on all current phones, so they show
  // the instructions.
  const isVeryOldAndroid = Platform.OS === 'android' && Platform.Version < 13;
  const hasSwitch = Platform.OS === 'ios' || isVeryOldAndroid;
  return (
    <View testID="notification_permission_main_container" style={styles.screen}>
      {hasSwitch ? (
        <View
          testID="notification_permission_toggle_switch_main_container"
          style={[styles.panel, styles.row]}
        >
          <Text testID="notification_permission_toggle_switch_text" style={styles.label}>
            Allow Notifications
          </Text>
          <View testID="notification_permission_toggle_switch_size_container" style={styles.switch}>
            <Switch
              testID="notification_permission_toggle_switch"
              accessibilityLabel="Allow Notifications"
              value={isGranted}
              onValueChange={openNotificationSettings}
              trackColor={{ true: background.green1, false: background.paleGrey }}
            />
          </View>
        </View>
      ) : (
        <View testID="notification_permission_android_instructions_container" style={styles.panel}>
          <Text testID="notification_permission_android_instructions_text" style={styles.instructions}>
            {INSTRUCTIONS}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  screen: { flex: 1, backgroundColor: palette.common.gray95 },
  panel: { margin: 16, padding: 16, borderRadius: cornerRadius, backgroundColor: background.white },
  row: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  label: { flex: 1, fontFamily: typography.fontFamilyMedium, fontSize: 16, color: palette.text.primary },
  switch: { minHeight: 44, justifyContent: 'center' },
  instructions: {
    fontFamily: typography.fontFamily,
    fontSize: 16,
    lineHeight: 28,
    color: palette.text.primary,
  },
}));

/** Names under which the web shop uses this code. */
export { checkNotificationPermission as checkNotificationStatus };
