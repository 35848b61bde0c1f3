import { alertChannel } from '@/services/alerts/alertManager';
import { useChannel } from '@/services/useChannel';

/** Returns the dialog and the toast that are currently shown. */
export const useAlert = () => useChannel(alertChannel);
