/** Links that open the app, as the platform reports them. */
import { Linking } from 'react-native';

/** The link that started the app, if one did. */
export const launchLink = async () => (await Linking.getInitialURL()) ?? '';

export const onLink = (listener: (link: string) => void) => {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
};
