/** Which of a picture's renditions to show, and in which size the image host shall send it. */
import { Dimensions } from 'react-native';
import { isIOS } from '@/services/apiUtils';
import { toList } from '@/services/records';

export interface Rendition {
  format?: string;
  url?: string;
}

/** Paths that the image host takes between its name and a picture's own path; "/" at both ends. */
export interface ImagePrefixes {
  square_image_prefix?: string;
  rectangular_image_prefix?: string;
}

const ORIENTATIONS = {
  landscape: {
    prefix: 'rectangular_image_prefix',
    usualPrefix: '',
    imageLoader: 'loading_landscape_150@2x.png',
    imageKey: '505WX316H',
    imageKey2: '505WX316H_https',
  },
  portrait: {
    prefix: 'rectangular_image_prefix',
    usualPrefix: '/cdn-cgi/image/h=739,w=499,q=85,fit=cover/',
    imageLoader: 'loading_rect_150@2x.png',
    imageKey: '333WX493H',
    imageKey2: '333WX493H_https',
  },
  square: {
    prefix: 'square_image_prefix',
    usualPrefix: '/cdn-cgi/image/h=550,w=550,q=85,fit=cover/',
    imageLoader: 'loading_150@2x.png',
    imageKey: '345WX345H',
    imageKey2: '550WX550H',
  },
} as const;

/** The configured type counts where it is switched on, but for category pages, which have their own format. */
export function imageTypeDecider(
  configuredType = '',
  pageFormat = '',
  configured = false,
  prefixes: ImagePrefixes = {},
  pageType = '',
) {
  const imageFormat = configured && pageType !== 'c' ? configuredType : pageFormat.toLowerCase();
  const orientation = imageFormat.toLowerCase();
  const { prefix, usualPrefix, ...rest } =
    ORIENTATIONS[orientation === 'landscape' || orientation === 'portrait' ? orientation : 'square'];
  return { imageFormat, ...rest, appendUrl: prefixes[prefix] || usualPrefix };
}

export const getImageFormatString = () => (isIOS() ? 'carouselIphone' : 'carouselAndroidLower');

const renditionOf = <Image extends Rendition>(images: readonly Image[] | null | undefined, format: string) =>
  toList(images).find((image) => image.format === format);

export const getCartFavImageDetails = <Image extends Rendition>(
  { images }: { images?: readonly Image[] },
  orientation: string,
  configured: boolean,
) =>
  renditionOf(
    images,
    configured && orientation.toLowerCase() === 'portrait' ? 'carouselRect' : getImageFormatString(),
  );

export function findFavouritesImage(images?: readonly Rendition[] | null) {
  const { url: imageUrl, ...rest } = renditionOf(images, getImageFormatString()) ?? {};
  return { ...rest, imageUrl };
}

export const sisImageMapper = (images?: readonly Rendition[] | null) =>
  renditionOf(images, isIOS() ? 'iphone' : 'android')?.url ?? '';

/** Only whole, secure addresses without a size of their own get one. */
export const unbxdAppendImageUrl = (url = '', prefix = '') =>
  prefix && !url.includes('/cdn-cgi/')
    ? url.replace(/^(https:\/\/[^/]+)\//, (_, host: string) => host + prefix)
    : url;

/** The width of a tile. A fraction of a column lets the next tile show in part. Screens hand in how wide they are now. */
export const getcalculatedDimension = (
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

/** The banners of this moment. One without a start or an end is never shown. */
export function filterBannerImages<Some extends Banner>(banners: readonly Some[] = []) {
  const now = Date.now();
  return banners.filter(
    ({ startTime, endTime }) => (startTime ?? Number.POSITIVE_INFINITY) <= now && now <= (endTime ?? 0),
  );
}
