import { alertChannel } from '@/services/alerts/alertManager';
import { useChannel } from '@/services/useChannel';

/** The dialog and the toast that are shown. */
export const useAlert = () => useChannel(alertChannel);
