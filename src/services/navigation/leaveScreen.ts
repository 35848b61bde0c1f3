/** Actions for the buttons in the header of a screen. */
import type { ScreenNavigation } from '@/services/navigation/routes';

/** Closes all screens above the home screen. If there is no home screen yet, opens one. */
export const goHome = (navigation: ScreenNavigation) =>
  navigation.navigate('UberHome', undefined, { pop: true });

/** Goes back to the previous screen. If there is none, because a link has opened this screen, opens the home screen. */
export function leaveScreen(navigation: ScreenNavigation) {
  if (navigation.canGoBack()) navigation.goBack();
  else navigation.replace('UberHome');
}
