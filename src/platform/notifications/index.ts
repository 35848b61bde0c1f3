/** Handles the system's permission to show notifications, in builds without the SDK: the shopper is never asked. */
import { recordSdkCall } from '../recorder';

type NotificationKind = 'alert' | 'sound' | 'badge';

export const notifications = {
  /** Asks the shopper for the permission, unless they have already decided. */
  request: (kinds: readonly NotificationKind[]) => recordSdkCall('notifications', 'request', { kinds }),
  /** Returns undefined if the system doesn't say. */
  isGranted: async (): Promise<boolean | undefined> => false,
};
