import { observableAlerts } from '@/services/alerts/alertManager';
import { useObservable } from '@/services/useObservable';

/** Returns the dialog and the toast that are currently shown. */
export const useCurrentAlerts = () => useObservable(observableAlerts);

/** Names under which the web shop uses this code. */
export { useCurrentAlerts as useAlert };
