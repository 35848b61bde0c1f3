/** Records requests for the permission to show notifications, in builds without the SDK. The shopper is never asked. */
import { recordSdkCall } from '../recorder';

type NotificationKind = 'alert' | 'sound' | 'badge';

export const notifications = {
  /** Only records the request. The version in `sdk.ts` asks the shopper, unless they have already decided. */
  request: (kinds: readonly NotificationKind[]) => recordSdkCall('notifications', 'request', { kinds }),
  /** Always returns false. The version in `sdk.ts` returns what the system says, or undefined if it says nothing. */
  isGranted: async (): Promise<boolean | undefined> => false,
};
