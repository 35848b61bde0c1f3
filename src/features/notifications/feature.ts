import { lazyScreen } from '@/services/lazyScreen';

export const watchers = [];
export const screens = {
  NotificationCentre: lazyScreen(() => import('./screens/NotificationCentre')),
  NotificationPermission: lazyScreen(() => import('./screens/NotificationPermission')),
};
