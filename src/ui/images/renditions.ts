/**
 * Chooses the version (rendition) of an image that suits the page and the phone, and requests it in a suitable size.
 */
import { Dimensions } from 'react-native';
import { isIOS } from '@/services/apiUtils';
import { toList } from '@/services/records';

export interface Rendition {
  format?: string;
  url?: string;
}

/**
 * Paths that set the size of an image, such as `/cdn-cgi/image/w=550/`. In the image's URL, they go between the host
 * and the image's own path.
 */
export interface ImagePrefixes {
  square_image_prefix?: string;
  rectangular_image_prefix?: string;
}

/** For each shape of image: the path for its size, its placeholder, and the keys of its versions in product data. */
const ORIENTATIONS = {
  landscape: {
    prefixKey: 'rectangular_image_prefix',
    defaultPrefix: '',
    placeholderName: 'loading_landscape_150@2x.png',
    imageKey: '505WX316H',
    imageKey2: '505WX316H_https',
  },
  portrait: {
    prefixKey: 'rectangular_image_prefix',
    defaultPrefix: '/cdn-cgi/image/h=739,w=499,q=85,fit=cover/',
    placeholderName: 'loading_rect_150@2x.png',
    imageKey: '333WX493H',
    imageKey2: '333WX493H_https',
  },
  square: {
    prefixKey: 'square_image_prefix',
    defaultPrefix: '/cdn-cgi/image/h=550,w=550,q=85,fit=cover/',
    placeholderName: 'loading_150@2x.png',
    imageKey: '345WX345H',
    imageKey2: '550WX550H',
  },
} as const;

const CATEGORY_PAGE = 'c';

/**
 * Returns the image format of a page, and the placeholder, image versions and size path that go with it. The page's
 * own format applies unless the configured type is switched on. Category pages always use their own format.
 */
export function chooseImageFormat(
  configuredType = '',
  pageFormat = '',
  isConfiguredTypeOn = false,
  prefixes: ImagePrefixes = {},
  pageType = '',
) {
  const isCategoryPage = pageType === CATEGORY_PAGE;
  const imageFormat = isConfiguredTypeOn && !isCategoryPage ? configuredType : pageFormat.toLowerCase();
  // Callers get the configured type as it is, but it may contain capitals.
  const lowerCaseFormat = imageFormat.toLowerCase();
  const isKnownFormat = lowerCaseFormat === 'landscape' || lowerCaseFormat === 'portrait';
  const orientation = isKnownFormat ? lowerCaseFormat : 'square';
  const { prefixKey, defaultPrefix, ...rest } = ORIENTATIONS[orientation];
  const sizePath = prefixes[prefixKey] || defaultPrefix;
  return { imageFormat, ...rest, appendUrl: sizePath };
}

export const getCarouselImageFormat = () => (isIOS() ? 'carouselIphone' : 'carouselAndroidLower');

const findRendition = <Image extends Rendition>(
  images: readonly Image[] | null | undefined,
  format: string,
) => toList(images).find((image) => image.format === format);

/**
 * Returns the version of a product's image for a carousel: a portrait, if this is configured, or the phone's usual one.
 */
export function getCarouselImage<Image extends Rendition>(
  { images }: { images?: readonly Image[] },
  orientation: string,
  isOrientationConfigured: boolean,
) {
  const isPortrait = isOrientationConfigured && orientation.toLowerCase() === 'portrait';
  return findRendition(images, isPortrait ? 'carouselRect' : getCarouselImageFormat());
}

export function findFavouriteCardImage(images?: readonly Rendition[] | null) {
  const { url: imageUrl, ...rest } = findRendition(images, getCarouselImageFormat()) ?? {};
  return { ...rest, imageUrl };
}

export const getMediaUrl = (images?: readonly Rendition[] | null) =>
  findRendition(images, isIOS() ? 'iphone' : 'android')?.url ?? '';

/** Adds the path for the size to an image's URL. Changes only full HTTPS URLs that don't set a size already. */
export const addImageSizePath = (url = '', prefix = '') =>
  prefix && !url.includes('/cdn-cgi/')
    ? url.replace(/^(https:\/\/[^/]+)\//, (_, host: string) => host + prefix)
    : url;

/**
 * Returns the width of a tile in a grid. With a fraction of a column, such as 2.5, part of the next tile is visible.
 * Screens pass their current width, because a window can change its size.
 */
export const getTileWidth = (
  columns: number,
  gap: number,
  margin = 16,
  { width } = Dimensions.get('window'),
) => Math.floor((width - Math.floor(columns) * gap - margin) / columns);

interface Banner {
  /** In milliseconds since 1970, like `endTime`. */
  startTime?: number | null;
  endTime?: number | null;
}

/** Returns the banners that are valid now. A banner without a start or an end is never shown. */
export function getCurrentBanners<Some extends Banner>(banners: readonly Some[] = []) {
  const now = Date.now();
  return banners.filter(
    ({ startTime, endTime }) => (startTime ?? Number.POSITIVE_INFINITY) <= now && now <= (endTime ?? 0),
  );
}

/** Names under which the web shop uses this code. */
export {
  addImageSizePath as unbxdAppendImageUrl,
  chooseImageFormat as imageTypeDecider,
  findFavouriteCardImage as findFavouritesImage,
  getCarouselImage as getCartFavImageDetails,
  getCarouselImageFormat as getImageFormatString,
  getCurrentBanners as filterBannerImages,
  getMediaUrl as sisImageMapper,
  getTileWidth as getcalculatedDimension,
};
