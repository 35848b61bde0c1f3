import { observableAlerts } from '@/services/alerts/alertManager';
import { useObservable } from '@/services/useObservable';

/** Returns the dialog and the toast that are currently shown. */
export const useAlert = () => useObservable(observableAlerts);
