/** Finds out what a shopper would see after a saga has finished, without rendering a screen. */
import { observableAlerts } from '@/services/alerts/alertManager';
import { navigationRef } from '@/services/navigation/navigation';

jest.spyOn(navigationRef, 'isReady').mockReturnValue(true);
jest.spyOn(navigationRef, 'getCurrentRoute').mockReturnValue(undefined);
const dispatchNavigation = jest.spyOn(navigationRef, 'dispatch').mockReturnValue();

/** Returns the path of the page that the app has opened, if any. */
export function getOpenedPath() {
  const [lastAction] = dispatchNavigation.mock.lastCall ?? [];
  return (lastAction as { payload?: { params?: { path?: string } } } | undefined)?.payload?.params?.path;
}

/** Returns the path of the page that the app has opened. If there is none, returns the text of the dialog or toast. */
export function getOpenedPathOrMessage() {
  const { currentAlert, stripData } = observableAlerts.get();
  return getOpenedPath() ?? currentAlert?.message ?? stripData?.message;
}

export function clearOpenedPathAndMessage() {
  dispatchNavigation.mockClear();
  observableAlerts.set({ isAlertVisible: false, currentAlert: null, stripVisible: false, stripData: null });
}
