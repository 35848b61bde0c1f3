/** Actions for the buttons in the header of a screen. */
import type { ScreenNavigation } from '@/services/navigation/routes';

/** Closes all screens above the home screen. If there is no home screen yet, opens one. */
export const goHome = (navigation: ScreenNavigation) =>
  navigation.navigate('UberHome', undefined, { pop: true });

/**
 * Goes back. If there is no screen to go back to, because a link has opened this one, opens the home screen instead.
 */
export function leaveScreen(navigation: ScreenNavigation) {
  if (navigation.canGoBack()) navigation.goBack();
  else navigation.replace('UberHome');
}
