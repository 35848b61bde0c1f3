/** The system itself. */
import { createSdkCaller } from '../createSdkCaller';
import type { notifications as recorder } from './index';

const permissions = createSdkCaller(
  'Notification permission',
  () => require('react-native-permissions') as typeof import('react-native-permissions'),
);

export const notifications: typeof recorder = {
  request: (kinds) => void permissions(({ requestNotifications }) => requestNotifications([...kinds])),
  async isGranted() {
    const answer = await permissions(({ checkNotifications }) => checkNotifications());
    return answer && answer.status === 'granted';
  },
};
