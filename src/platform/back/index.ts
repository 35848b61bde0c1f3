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
export const closeOnBack = (close: () => void) =>
  onBack(() => {
    close();
    return true;
  });

export const leaveApp = () => BackHandler.exitApp();

/**
 * Waits until the app is closed with the Back button. React Native and `leaveApp` both call `BackHandler.exitApp` for
 * that, so this function replaces it until then.
 */
export const waitUntilAppExit = () =>
  new Promise<void>((resolve) => {
    const { exitApp } = BackHandler;
    BackHandler.exitApp = () => {
      BackHandler.exitApp = exitApp;
      exitApp();
      resolve();
    };
  });

/** Does nothing on phones, which have no address bar. Their Back button is handled by `onBack`. */
export const updateBrowserNavigation = (_path: string, _goBack: () => boolean) => undefined;
