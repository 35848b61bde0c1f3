/** Messages to the shopper, from screens and workers alike. `AlertProvider` draws what stands here. */
import { createChannel } from '../channel';

export interface Toast {
  type: 'success' | 'error' | 'info' | 'warning' | 'grey_info';
  message: string;
  duration: number;
}

export const toastChannel = createChannel<Toast | null>(null);

export const AlertManager = {
  showToast: (toast: Toast) => toastChannel.set(toast),
  showSessionExpiredMessage: () =>
    AlertManager.showToast({
      type: 'info',
      message: 'Session expired. Please login again.',
      duration: 4000,
    }),
};
