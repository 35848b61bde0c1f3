/**
 * Replaces the SDK that asks for the permission to show notifications, in builds without it. Never asks the shopper.
 */
import { recordSdkCall } from '../recorder';

type NotificationKind = 'alert' | 'sound' | 'badge';

export const notifications = {
  /** Only records the call. The function in `sdk.ts` asks the shopper, unless they have already decided. */
  request: (kinds: readonly NotificationKind[]) => recordSdkCall('notifications', 'request', { kinds }),
  /** Always returns false. The function in `sdk.ts` returns undefined if the permission can't be read. */
  isGranted: async (): Promise<boolean | undefined> => false,
};
