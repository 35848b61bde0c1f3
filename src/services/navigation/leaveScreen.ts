/** Where a screen's header leads. */
import type { ScreenNavigation } from '@/services/navigation/routes';

/** To the home screen below, if there is one. */
export const goHome = (navigation: ScreenNavigation) =>
  navigation.navigate('UberHome', undefined, { pop: true });

/** To the screen below, or home from one that was opened alone. */
export function leaveScreen(navigation: ScreenNavigation) {
  if (navigation.canGoBack()) navigation.goBack();
  else navigation.replace('UberHome');
}
