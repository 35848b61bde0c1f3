/** The system's permission to post notifications. */
import { recordSdkCall } from '../recorder';

type NotificationKind = 'alert' | 'sound' | 'badge';

export const notifications = {
  /** The system asks the shopper, unless it already has. */
  request: (kinds: readonly NotificationKind[]) => recordSdkCall('notifications', 'request', { kinds }),
  /**
   * Undefined: nobody can say. The system is never asked as long as a recorder stands here, and so never grants it.
   */
  isGranted: async (): Promise<boolean | undefined> => false,
};
