import { lazyScreen } from '@/services/lazyScreen';

export const screens = {
  NotificationCentre: lazyScreen(() => import('./screens/NotificationCentre')),
  NotificationPermission: lazyScreen(() => import('./screens/NotificationPermission')),
};
