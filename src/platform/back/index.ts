/** Handles the phone's Back button. */
import { BackHandler } from 'react-native';

/**
 * Calls the listener when Back is pressed. The listener that was added last is called first. If it returns true, the
 * others aren't called. Returns a function that removes the listener.
 */
export const onBack = (listener: () => boolean | undefined) => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => listener() ?? false);
  return () => subscription.remove();
};

/** Closes an overlay, such as a dialog, when Back is pressed. The screen below doesn't react to this press. */
export const closeOnBackOrEscape = (close: () => void) =>
  onBack(() => {
    close();
    return true;
  });

export const leaveApp = () => BackHandler.exitApp();

/**
 * Waits until the shopper leaves the app with the Back button. Android doesn't end its process then, so its code
 * continues. React Native reports no event for this, but calls `BackHandler.exitApp`. So this function replaces
 * `exitApp` until then.
 */
export const waitUntilLeavingApp = () =>
  new Promise<void>((resolve) => {
    const { exitApp } = BackHandler;
    BackHandler.exitApp = () => {
      BackHandler.exitApp = exitApp;
      exitApp();
      resolve();
    };
  });

/** Only does something in browsers. Phones have no address bar, and `onBack` handles their Back button. */
export const updateBrowserNavigationOnWeb = (_path: string, _goBack: () => boolean) => undefined;
