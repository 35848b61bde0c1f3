/** The screens of the routes, each loaded when it is first shown. */
import { type LazyScreen, lazyScreen } from '../../lazyScreen';
import type { RouteName } from '../../navigation/routes';
import { features } from '../../store/features';

type Screens = Partial<Record<RouteName, LazyScreen>>;

/** A feature brings its own in `feature.ts`. */
const brought: readonly { watchers: readonly unknown[]; screens?: Screens }[] = features;

export const screens: Screens = Object.assign(
  {
    WebView: lazyScreen(() => import('../webView/WebViewPage')),
    NetworkLogs: lazyScreen(() => import('../NetworkLogsScreen')),
  },
  ...brought.map((feature) => feature.screens),
);
