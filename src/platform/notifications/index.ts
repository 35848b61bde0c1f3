/**
 * Stand-in for the SDK that asks for the permission to show notifications, in builds without it. Only records the calls
 * for the sandbox, and never asks the shopper.
 */
import { recordSdkCall } from '../recorder';

type NotificationKind = 'alert' | 'sound' | 'badge';

export const notifications = {
  /** Stand-in for builds without the SDK: only records the call. With the SDK, `sdk.ts` asks the shopper. */
  request: (kinds: readonly NotificationKind[]) => recordSdkCall('notifications', 'request', { kinds }),
  /**
   * Stand-in for builds without the SDK: always returns false. With the SDK, `sdk.ts` reads the permission, and returns
   * undefined if this fails.
   */
  isGranted: async (): Promise<boolean | undefined> => false,
};
