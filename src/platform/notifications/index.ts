/** Records requests for the permission to show notifications, in builds without the SDK. The shopper is never asked. */
import { recordSdkCall } from '../recorder';

type NotificationKind = 'alert' | 'sound' | 'badge';

export const notifications = {
  /** In `sdk.ts`, this asks the shopper for the permission, unless they have already decided. */
  request: (kinds: readonly NotificationKind[]) => recordSdkCall('notifications', 'request', { kinds }),
  /** In `sdk.ts`, the result is undefined if the system doesn't say. */
  isGranted: async (): Promise<boolean | undefined> => false,
};
