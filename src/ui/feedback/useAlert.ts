import { alertChannel } from '@/services/alerts/alertManager';
import { createChannel } from '@/services/channel';
import { useChannel } from '@/services/useChannel';

/** The dialog and the toast that are shown. */
export const useAlert = () => useChannel(alertChannel);

/** How high the toast is that covers a page until the shopper closes it. */
export const coveredHeight = createChannel(0);
