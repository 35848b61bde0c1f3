/** In the browser the address bar is the link that started the app: it shows the shop's own paths. */
import { BUILD_CONCEPT } from 'build:concept';
import { settings } from 'build:settings';

export const launchLink = async () => {
  const { pathname, search, hash } = globalThis.location;
  return pathname === '/' ? '' : `https://${settings.webShopHosts[BUILD_CONCEPT]}${pathname}${search}${hash}`;
};

/** Another address loads the page anew, so no link ever arrives while the app runs. */
export const onLink = (_listener: (link: string) => void) => () => undefined;
