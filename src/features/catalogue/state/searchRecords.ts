/** Parses the search service's records. Each record is a text in which several values are joined. */
import { isIOS } from '@/services/apiUtils';
import { toList } from '@/services/records';
import { addImageSizePath } from '@/ui/images/renditions';

/** Parses the other colours of a product, such as "code#colour#image" or "code#colour#image#shade image". */
export const parseOtherColors = (siblings?: readonly string[], imagePrefix = '') =>
  toList(siblings).map((sibling) => {
    const [code = '', colorName = '', imageUrl = '', shadeImageUrl = ''] = sibling.split('#');
    return {
      code,
      color: { en: colorName },
      thumbnailImg: addImageSizePath(imageUrl, imagePrefix),
      ...(shadeImageUrl && { shadeImageUrl: addImageSizePath(shadeImageUrl, imagePrefix) }),
    };
  });

/** Parses sizes such as "7#XL#123#true" to objects such as `{ XL: { code: '123', inStock: 'true' } }`. */
export const parseSizeVariants = (variants?: readonly string[]) =>
  toList(variants).map((variant) => {
    const [, size = '', code, inStock] = variant.split('#');
    return { [size]: { code, inStock } };
  });

/** Parses badges such as "false,plp,dark,new,4". */
export const parseBadges = (badges: readonly string[] | Readonly<Record<string, string>> = []) =>
  Object.values<string>(badges).map((badge) => {
    const [invisible, visibility, cssStyle, code, position] = badge ? badge.split(',') : [];
    return { code, cssStyle, invisible, position, visibility };
  });

const BADGE_POSITIONS = new Map([
  ['1', 'left-top'],
  ['2', 'right-top'],
  ['3', 'left-bottom'],
  ['4', 'right-bottom'],
  ['5', 'mobile-centre'],
  ['6', 'desktop-centre'],
]);

export const getBadgePosition = (code: string | number = '') => BADGE_POSITIONS.get(String(code));

function parseCategory(record: string) {
  const [key = '', title = '', hidden = 'true', img = ''] = record.split('#');
  return { key, title, isHidden: hidden !== 'false', img };
}

/** Key prefix of categories that only shops with several web sites show. None of the app's shops has several. */
const MULTI_SITE_PREFIX = 'cp';

/**
 * Returns the categories directly below a parent, or the top categories if `parentKey` is empty. The property names of
 * `categories` are records such as "men-shoes#Shoes#false#shoes.jpg". Category pages (`pageType` "c") also show hidden
 * categories.
 */
export function getSubcategories(categories: object, parentKey = '', pageType = '') {
  const prefix = parentKey && `${parentKey}-`;
  const isDirectChild = (key: string) => key.startsWith(prefix) && !key.slice(prefix.length).includes('-');
  const showsHidden = pageType === 'c';
  return Object.keys(categories)
    .map(parseCategory)
    .filter(({ key }) => isDirectChild(key) && !key.startsWith(MULTI_SITE_PREFIX))
    .filter(({ isHidden }) => showsHidden || !isHidden)
    .map(({ key, title, img }) => ({ key, title, img }));
}

/** Formats a category key for analytics: "men-shoes" becomes "Men>Shoes". */
export const formatCategoryPath = (path = '') =>
  path
    .split('-')
    .map((level) => level.charAt(0).toUpperCase() + level.slice(1))
    .join('>');

export const getUnbxdPlatform = () => (isIOS() ? 'ios' : 'android');

/** Returns the search service's id of a product, which is its code without hyphens. */
export const getUnbxdUniqueId = (productCode = '') => productCode.replaceAll('-', '');

/** Names under which the web shop uses this code. */
export {
  getUnbxdPlatform as platFormTypeForUnbxd,
  parseBadges as getFormattedBadgesData,
  parseOtherColors as getUnbxdSibilingData,
  parseSizeVariants as getUnbxdSizeVariants,
};
