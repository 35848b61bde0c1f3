/** The screens of the routes, each loaded when it is first shown. */
import { type ComponentType, lazy } from 'react';
import type { RouteName } from '../../navigation/routes';
import { features } from '../../store/features';

type Screens = Partial<Record<RouteName, ComponentType>>;

/** A feature brings its own in `feature.ts`. */
const brought: readonly { watchers: readonly unknown[]; screens?: Screens }[] = features;

export const screens: Screens = Object.assign(
  {
    WebView: lazy(() => import('../webView/WebViewPage')),
    NetworkLogs: lazy(() => import('../NetworkLogsScreen')),
  },
  ...brought.map((feature) => feature.screens),
);
