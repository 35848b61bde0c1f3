/** Pages of the product's image gallery, with the image URLs for each size. */
import { createSelector } from 'reselect';
import type { RootState } from '@/shell/store/reducers';
import { chooseImageFormat } from '@/ui/images/renditions';
import type { GalleryRendition } from '../../state/productData';
import { getProductGallery } from '../../state/productPage';

/** One image or video. URLs that the backend didn't send are empty. */
export interface GalleryPage {
  isVideo: boolean;
  imageUrl: string;
  zoomImageUrl: string;
  thumbnailUrl: string;
  videoUrl: string;
}

/** All versions of one gallery image. The keys are the formats. */
type Renditions = Readonly<Record<string, GalleryRendition | undefined>>;

/** Tries the formats in this order, and returns the first URL that the backend has sent. The URL may be empty. */
const findFirstUrl = (renditions: Renditions, ...formats: string[]) =>
  formats.map((format) => renditions[format]?.url).find((url) => url != null);

/** Returns the URL of the image that the gallery shows. The full-screen view has a larger one. */
const getGalleryImageUrl = (renditions: Renditions, isPortrait: boolean) =>
  isPortrait
    ? findFirstUrl(
        renditions,
        'kvnMobileProductRect',
        'kvnRetinaProduct',
        'carouselRect',
        'carouselRetinaRect',
      )
    : findFirstUrl(renditions, 'kvnMobileProduct', 'kvnRetinaProduct', 'carousel', 'carouselRetina');

const getZoomImageUrl = (renditions: Renditions) =>
  findFirstUrl(renditions, 'kvnMobileZoom', 'kvnZoomAndroid', 'kvnRetinaZoomHigher', 'kvnZoom');

const getThumbnailImageUrl = ({ VIDEO: video, ...renditions }: Renditions) =>
  video ? video.thumbnail : findFirstUrl(renditions, 'thumbnailRetina', 'thumbnailMobile', 'thumbnail');

const getImageFormat = (state: RootState) => state.productPageReducer.data.categories?.[0]?.imageFormat ?? '';

/** Checks whether the product's images are taller than wide. */
export const hasPortraitImages = (state: RootState) => getImageFormat(state) === 'portrait';

/** Returns the name of the placeholder for images that are loading or missing. */
export const getPlaceholderImage = (state: RootState) =>
  chooseImageFormat('', getImageFormat(state)).placeholderName;

function toGalleryPage(renditions: Renditions, isPortrait: boolean): GalleryPage {
  const { VIDEO: video } = renditions;
  const imageUrl = getGalleryImageUrl(renditions, isPortrait) ?? '';
  return {
    imageUrl,
    zoomImageUrl: getZoomImageUrl(renditions) || imageUrl,
    thumbnailUrl: getThumbnailImageUrl(renditions) ?? '',
    isVideo: !!video,
    videoUrl: video?.url ?? '',
  };
}

/** Returns the pages of the gallery. Leaves out videos that aren't meant for phones. */
export const getGalleryPages = createSelector(
  [getProductGallery, hasPortraitImages],
  (gallery, isPortrait): readonly GalleryPage[] =>
    gallery
      .filter(({ VIDEO: video }) => !video || video.isMobile === true)
      .map((renditions) => toGalleryPage(renditions, isPortrait)),
);

/** Returns a page's label for screen readers, for example "Image 2 of 5". */
export const getPageLabel = (index: number, pages: readonly GalleryPage[]) =>
  `${pages[index]?.isVideo ? 'Video' : 'Image'} ${index + 1} of ${pages.length}`;

/** Names under which the web shop uses this code. */
export { getGalleryImageUrl as fetchImageByFormat };
