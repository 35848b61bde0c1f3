import { createLazyScreen } from '@/services/lazyScreen';

export const screens = {
  NotificationCentre: createLazyScreen(() => import('./screens/NotificationCentre')),
  NotificationPermission: createLazyScreen(() => import('./screens/NotificationPermission')),
};
