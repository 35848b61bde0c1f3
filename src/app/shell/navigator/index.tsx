/** Every screen of the app is a route of one native stack. */
import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import { type ComponentType, lazy } from 'react';
import { getDepartmentId, getSisId } from '../../commonUtils/links';
import { getNavPage, type RouteName, type RouteParams } from '../../navigation/routes';
import { screens } from './screens';

const Stack = createNativeStackNavigator<Record<RouteName, RouteParams | undefined>>();

const SitePage = lazy(() => import('./SitePage'));

/** Routes that take what a call doesn't say from the start path. */
const fromStartPath: Partial<Record<RouteName, (path: string) => RouteParams>> = {
  Department: (path) => ({ path, did: getDepartmentId(path) }),
  ShopInShop: (path) => ({ path, sisid: getSisId(path) }),
  Listing: (path) => ({ path }),
  Product: (path) => ({ path }),
  Membership: (path) => ({ path }),
  WebView: (path) => ({ path }),
};

const ROUTES: readonly RouteName[] = [
  'UberHome',
  'Department',
  'ShopInShop',
  'Listing',
  'Product',
  'Cart',
  'Search',
  'Menu',
  'Favourites',
  'Category',
  'QuickCheckout',
  'ThankYou',
  'Membership',
  'WebView',
  'NotificationCentre',
  'NotificationPermission',
  'NetworkLogs',
  'Scan',
];

const common: NativeStackNavigationOptions = { animation: 'slide_from_right', title: '' };

export function Index({ initialUrl = '' }: { initialUrl?: string }) {
  return (
    <Stack.Navigator initialRouteName={getNavPage(initialUrl)} screenOptions={common}>
      {ROUTES.map((name) => (
        <Stack.Screen
          key={name}
          name={name}
          component={screens[name] ?? SitePage}
          initialParams={fromStartPath[name]?.(initialUrl)}
        />
      ))}
    </Stack.Navigator>
  );
}

export type Screens = Partial<Record<RouteName, ComponentType>>;
