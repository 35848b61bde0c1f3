/** The phone's back button. The listener added last is asked first; the first that handles a press ends it. */
import { BackHandler } from 'react-native';

export const onBack = (listener: () => boolean | undefined) => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => listener() ?? false);
  return () => subscription.remove();
};

/** For what lies above the screens: nothing below it hears of the press. */
export const onDismiss = (close: () => void) =>
  onBack(() => {
    close();
    return true;
  });

export const leaveApp = () => BackHandler.exitApp();

/** Waits until Back leads out of the app. Where nobody handles a press, React Native calls the same function. */
export const waitUntilAppExit = () =>
  new Promise<void>((resolve) => {
    const { exitApp } = BackHandler;
    BackHandler.exitApp = () => {
      BackHandler.exitApp = exitApp;
      exitApp();
      resolve();
    };
  });

/** Only a browser has an address bar to keep in step. */
export const screenShown = (_path: string, _pop: () => boolean) => undefined;
