import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { createResetAction, navigationRef } from '@/services/navigation/navigation';
import type { RouteName, RouteParams, Routes } from '@/services/navigation/routes';
import { readStoredValue } from '@/services/storage';
import { ROUTES } from '@/shell/navigator';
import { OverlayHost } from '@/ui/views/Overlay';
import { startApp } from './app';

const PHONE = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

const Stack = createNativeStackNavigator<Routes>();

/** Starts the app and renders one of its routes, with its header and overlays. `Screen` replaces the route's screen. */
export async function openRoute(
  name: RouteName,
  params: RouteParams = {},
  Screen: ComponentType = () => null,
) {
  const app = startApp();
  render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <SafeAreaProvider initialMetrics={PHONE}>
          <OverlayHost>
            <Stack.Navigator>
              {ROUTES.map((route) => (
                <Stack.Screen key={route.name} name={route.name} component={Screen} options={route.header} />
              ))}
            </Stack.Navigator>
          </OverlayHost>
        </SafeAreaProvider>
      </NavigationContainer>
    </Provider>,
  );
  act(() => navigationRef.dispatch(createResetAction(name, params)));
  // Waits for the header, which reads from the storage whether the shopper is signed in. This second read ends after the
  // header's.
  await act(() => readStoredValue('missing key'));
  return app;
}

/** Returns what a screen reader reads out for all buttons or headers, in their order on the screen. */
export const getAccessibleNames = (role: 'button' | 'header') =>
  screen.queryAllByRole(role).map(({ props }) => props.accessibilityLabel ?? props.children);
