/** Returns what a shopper would see after a worker has finished, without rendering a screen. */
import { alertChannel } from '@/services/alerts/alertManager';
import { navigationRef } from '@/services/navigation/navigation';

jest.spyOn(navigationRef, 'isReady').mockReturnValue(true);
jest.spyOn(navigationRef, 'getCurrentRoute').mockReturnValue(undefined);
const navigations = jest.spyOn(navigationRef, 'dispatch').mockReturnValue();

/** Returns the path of the page that the app has opened, if any. */
export function getOpenedPath() {
  const [action] = navigations.mock.lastCall ?? [];
  return (action as { payload?: { params?: { path?: string } } } | undefined)?.payload?.params?.path;
}

/** Returns the path of the page that the app has opened, or else the text of the dialog or toast. */
export function getVisibleResult() {
  const { currentAlert, stripData } = alertChannel.get();
  return getOpenedPath() ?? currentAlert?.message ?? stripData?.message;
}

export function clearVisibleResult() {
  navigations.mockClear();
  alertChannel.set({ isAlertVisible: false, currentAlert: null, stripVisible: false, stripData: null });
}
