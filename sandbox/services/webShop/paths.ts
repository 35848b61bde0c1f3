/** Paths for the links of the web shop. The sandbox serves `https://{host}/{path}` at `/{host}/{path}`. */
import type { Shop } from '../../shops';
import { resizeImageUrl } from '../images';

export const toSandboxPath = (url: string) => url.replace(/^https:\//, '');

/** Returns the link to a page of the shop. `path` is the part after the country and the language, like "/cart". */
export const toPagePath = ({ host }: Shop, path = '') => `/${host}/in/en${path}`;

export const toResizedImagePath = (imageUrl: string, width: number, height: number) =>
  toSandboxPath(resizeImageUrl(imageUrl, width, height));

/**
 * Returns where to redirect to, or undefined if the path leads to another site. The path comes from a link or a form,
 * which could otherwise send shoppers who have just signed in to a site that imitates the shop.
 */
export function toSafeRedirect({ host }: Shop, path: string) {
  const shopOrigin = `https://${host}`;
  if (!URL.canParse(path, shopOrigin)) return undefined;
  const { origin, pathname, search } = new URL(path, shopOrigin);
  const isShopPage = origin === shopOrigin && pathname.startsWith('/in/en');
  return isShopPage ? `/${host}${pathname}${search}` : undefined;
}
