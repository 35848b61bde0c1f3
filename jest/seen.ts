/** What a shopper gets to see of a worker's end, without any screen. */
import { alertChannel } from '@/services/alerts/alertManager';
import { navigationRef } from '@/services/navigation/navigation';

jest.spyOn(navigationRef, 'isReady').mockReturnValue(true);
jest.spyOn(navigationRef, 'getCurrentRoute').mockReturnValue(undefined);
const navigations = jest.spyOn(navigationRef, 'dispatch').mockReturnValue();

/** The path that they have been led to. */
export function ledTo() {
  const [last] = navigations.mock.lastCall ?? [];
  return (last as { payload?: { params?: { path?: string } } } | undefined)?.payload?.params?.path;
}

/** That path, or the words of a dialog or a toast. */
export function seen() {
  const { currentAlert, stripData } = alertChannel.get();
  return ledTo() ?? currentAlert?.message ?? stripData?.message;
}

export function forgetSeen() {
  navigations.mockClear();
  alertChannel.set({ isAlertVisible: false, currentAlert: null, stripVisible: false, stripData: null });
}
