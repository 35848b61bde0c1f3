/** Reads the compact texts in which the search service packs its records. */
import { isIOS } from '@/services/apiUtils';
import { toList } from '@/services/records';
import { unbxdAppendImageUrl } from '@/ui/images/renditions';

/** Other colours of a product: code, colour, picture and, for some, a picture of the shade. */
export const getUnbxdSibilingData = (siblings?: readonly string[], imagePrefix = '') =>
  toList(siblings).map((sibling) => {
    const [code = '', en = '', picture = '', shade = ''] = sibling.split('#');
    return {
      code,
      color: { en },
      thumbnailImg: unbxdAppendImageUrl(picture, imagePrefix),
      ...(shade && { shadeImageUrl: unbxdAppendImageUrl(shade, imagePrefix) }),
    };
  });

/** One record for each size, under the size's name. */
export const getUnbxdSizeVariants = (variants?: readonly string[]) =>
  toList(variants).map((variant) => {
    const [, size = '', code, inStock] = variant.split('#');
    return { [size]: { code, inStock } };
  });

export const getFormattedBadgesData = (badges: readonly string[] | Readonly<Record<string, string>> = []) =>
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

/**
 * The categories right below the parent, which is empty for the topmost. Their texts are the record's names: key,
 * title, whether it is hidden, and picture. A category page shows hidden ones too.
 */
export function getSubcategories(categories: object, parentKey = '', pageType = '') {
  const path = parentKey && `${parentKey}-`;
  return Object.keys(categories)
    .map((text) => text.split('#'))
    .filter(([key = '', , hidden]) => {
      const isChild = key.startsWith(path) && !key.slice(path.length).includes('-');
      // Those in "cp" belong to shops with several sites.
      return isChild && !key.startsWith('cp') && (pageType === 'c' || hidden === 'false');
    })
    .map(([key = '', title = '', , img = '']) => ({ key, title, img }));
}

export const formatCategoryPath = (path = '') =>
  path
    .split('-')
    .map((level) => level.charAt(0).toUpperCase() + level.slice(1))
    .join('>');

export const platFormTypeForUnbxd = () => (isIOS() ? 'ios' : 'android');

export const getUnbxdUniqueId = (productCode = '') => productCode.replaceAll('-', '');
