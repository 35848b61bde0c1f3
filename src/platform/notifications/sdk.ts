/** Asks for the system's permission to show notifications. */
import { createSdkCaller } from '../createSdkCaller';
import type { notifications as recorder } from './index';

const callPermissions = createSdkCaller(
  'Notification permission',
  () => require('react-native-permissions') as typeof import('react-native-permissions'),
);

export const notifications: typeof recorder = {
  request: (kinds) => void callPermissions(({ requestNotifications }) => requestNotifications([...kinds])),
  async isGranted() {
    const permission = await callPermissions(({ checkNotifications }) => checkNotifications());
    return permission && permission.status === 'granted';
  },
};
