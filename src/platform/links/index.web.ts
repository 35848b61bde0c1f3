/** In the browser, the address bar contains the link that starts the app. */
import { BUILD_CONCEPT } from 'build:concept';
import { settings } from 'build:settings';

/** Returns the link that started the app, or an empty string for the home page. */
export const getLaunchLink = async () => {
  const { pathname, search, hash } = globalThis.location;
  return pathname === '/' ? '' : `https://${settings.webShopHosts[BUILD_CONCEPT]}${pathname}${search}${hash}`;
};

/** Does nothing, because the browser restarts the app for each link. */
export const onLink = (_listener: (link: string) => void) => () => undefined;
