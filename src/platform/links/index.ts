/** Returns the links that open the app. */
import { Linking } from 'react-native';

/** Returns the link that started the app, or an empty string. */
export const getLaunchLink = async () => (await Linking.getInitialURL()) ?? '';

/** Calls the listener for each link that is opened while the app runs. Returns a function that removes the listener. */
export const onLink = (listener: (link: string) => void) => {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
};
