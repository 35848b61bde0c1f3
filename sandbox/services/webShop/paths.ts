/** Creates the paths for the web shop's links. The sandbox serves `https://{host}/{path}` at `/{host}/{path}`. */
import type { Category } from '../../catalogue/products';
import type { Shop } from '../../shops';
import { resizeImageUrl } from '../images';

export const toSandboxPath = (url: string) => url.replace(/^https:\//, '');

/**
 * Returns the sandbox's path for a page of the shop. `path` is the part after the country and the language, like
 * "/cart".
 */
export const toPagePath = ({ host }: Shop, path = '') => `/${host}/in/en${path}`;

/** Checks whether a category is a department. Only the IDs of the categories below it contain a hyphen. */
export const isDepartment = ({ id }: Category) => !id.includes('-');
/** Returns the path of a category's page, without the country and the language. */
export const getCategoryPath = (category: Category) =>
  `/${isDepartment(category) ? 'department' : 'c'}/${category.id}`;

export const toResizedImagePath = (imageUrl: string, width: number, height: number) =>
  toSandboxPath(resizeImageUrl(imageUrl, width, height));

/**
 * Returns the sandbox's path for a redirect. Returns undefined if the redirect would leave the shop, because `path`
 * comes from a link or a form: a manipulated link could send shoppers who have just signed in to a website that
 * imitates the shop.
 */
export function toSafeRedirectPath({ host }: Shop, path: string) {
  const shopOrigin = `https://${host}`;
  if (!URL.canParse(path, shopOrigin)) return undefined;
  const { origin, pathname, search } = new URL(path, shopOrigin);
  const isShopPage = origin === shopOrigin && pathname.startsWith('/in/en');
  return isShopPage ? `/${host}${pathname}${search}` : undefined;
}
