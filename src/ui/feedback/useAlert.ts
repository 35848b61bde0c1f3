import { alertChannel } from '@/app/alerts/alertManager';
import { useChannel } from '@/app/useChannel';

/** The dialog and the toast that are shown. */
export const useAlert = () => useChannel(alertChannel);
