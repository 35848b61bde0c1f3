/** Creates the paths for the web shop's links. The sandbox serves `https://{host}/{path}` at `/{host}/{path}`. */
import type { Shop } from '../../shops';
import { resizeImageUrl } from '../images';

export const toSandboxPath = (url: string) => url.replace(/^https:\//, '');

/**
 * Returns the sandbox's path for a page of the shop. `path` is the part after the country and the language, like
 * "/cart".
 */
export const toPagePath = ({ host }: Shop, path = '') => `/${host}/in/en${path}`;

export const toResizedImagePath = (imageUrl: string, width: number, height: number) =>
  toSandboxPath(resizeImageUrl(imageUrl, width, height));

/**
 * Returns the path to which a redirect may lead, or undefined if it isn't in this shop. The path comes from a link or a
 * form. Without this check, it could send shoppers who have just signed in to a website that imitates the shop.
 */
export function toSafeRedirect({ host }: Shop, path: string) {
  const shopOrigin = `https://${host}`;
  if (!URL.canParse(path, shopOrigin)) return undefined;
  const { origin, pathname, search } = new URL(path, shopOrigin);
  const isShopPage = origin === shopOrigin && pathname.startsWith('/in/en');
  return isShopPage ? `/${host}${pathname}${search}` : undefined;
}
