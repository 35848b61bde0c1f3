/** Pages name other addresses the way the sandbox serves them: with the host as the first part of the path. */
import type { Shop } from '../../shops';
import { inSize } from '../pictures';

export const reach = (address: string) => address.replace(/^https:\//, '');

/** A page of the shop, by its path behind the country and the language. */
export const site = ({ host }: Shop, path = '') => `/${host}/in/en${path}`;

/** The same picture, cut to a size. */
export const cut = (picture: string, width: number, height: number) => reach(inSize(picture, width, height));

/**
 * Where a path that came from outside leads, if that is a page of this shop: whatever a link says, nobody is
 * sent elsewhere with a fresh session.
 */
export function sitePath({ host }: Shop, path: string) {
  const home = `https://${host}`;
  const target = URL.canParse(path, home) ? new URL(path, home) : undefined;
  return target?.origin === home && target.pathname.startsWith('/in/en')
    ? `/${host}${target.pathname}${target.search}`
    : undefined;
}
