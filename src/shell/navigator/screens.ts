/** The screens of all routes. Each screen's code is loaded at the latest when the shopper opens it. */
import { Platform } from 'react-native';
import { createLazyScreen, type LazyScreen } from '@/services/lazyScreen';
import type { RouteName } from '@/services/navigation/routes';
import { getConceptSymbol } from '@/ui/images/shopImages';
import { prefetchImage } from '@/ui/images/TintedImage';
import { prefetchIcons } from '@/ui/views/Icon';
import { features } from '../store/features';

type Screens = Partial<Record<RouteName, LazyScreen>>;

/** Each feature lists its screens in `feature.ts`. */
const featureModules: readonly { slices?: object; screens?: Screens }[] = Object.values(features);

export const screens: Screens = Object.assign(
  {
    WebView: createLazyScreen(async () => ({ default: (await import('../webView/pages')).WebViewPage })),
    // A browser has its own developer tools for network requests.
    ...(Platform.OS !== 'web' && { NetworkLogs: createLazyScreen(() => import('../NetworkLogsScreen')) }),
  },
  ...featureModules.map((feature) => feature.screens),
);

/** Waits until the app has nothing else to do. Safari doesn't support `requestIdleCallback`. */
const waitUntilIdle = () => new Promise((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve));

/** Loads the code of all screens that shoppers can open, one at a time while the app has nothing else to do. */
export async function preloadScreens() {
  const { NetworkLogs, ...shopperScreens } = screens;
  for (const screen of Object.values(shopperScreens)) {
    await waitUntilIdle();
    // If this fails, the screen loads its code when it opens.
    await screen.preload().catch(() => undefined);
  }
  prefetchIcons();
  // The error message for a lost connection contains this image, so it must already be loaded then.
  prefetchImage(getConceptSymbol());
}
