/** Pages name other addresses the way the sandbox serves them: with the host as the first part of the path. */
import type { Shop } from '../../shops';
import { resizeImageUrl } from '../pictures';

export const toSandboxPath = (address: string) => address.replace(/^https:\//, '');

/** A page of the shop, by its path behind the country and the language. */
export const toPagePath = ({ host }: Shop, path = '') => `/${host}/in/en${path}`;

/** The same picture, cut to a size. */
export const toResizedImagePath = (picture: string, width: number, height: number) =>
  toSandboxPath(resizeImageUrl(picture, width, height));

/**
 * Where a path that came from outside leads, if that is a page of this shop: whatever a link says, nobody is
 * sent elsewhere with a fresh session.
 */
export function toSafeRedirect({ host }: Shop, path: string) {
  const home = `https://${host}`;
  const target = URL.canParse(path, home) ? new URL(path, home) : undefined;
  return target?.origin === home && target.pathname.startsWith('/in/en')
    ? `/${host}${target.pathname}${target.search}`
    : undefined;
}
