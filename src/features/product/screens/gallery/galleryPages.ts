/** What the gallery of a product shows, each picture in the sizes that it is shown in. */
import { createSelector } from 'reselect';
import type { RootState } from '@/shell/store/reducers';
import { imageTypeDecider } from '@/ui/images/renditions';
import type { GalleryRendition } from '../../state/productData';
import { getProductGallery } from '../../state/productPage';

/** Each is empty where there is none. */
export interface GalleryPage {
  picture: string;
  zoom: string;
  thumbnail: string;
  /** The film's address, where the page shows one instead of the picture. */
  film?: string;
}

type Renditions = Readonly<Record<string, GalleryRendition | undefined>>;

/** The first format that has an address decides, even an empty one. */
const urlOf = (renditions: Renditions, ...formats: string[]) =>
  formats.map((format) => renditions[format]?.url).find((url) => url != null);

const fetchImageByFormat = (renditions: Renditions, isPortrait: boolean) =>
  isPortrait
    ? urlOf(renditions, 'kvnMobileProductRect', 'kvnRetinaProduct', 'carouselRect', 'carouselRetinaRect')
    : urlOf(renditions, 'kvnMobileProduct', 'kvnRetinaProduct', 'carousel', 'carouselRetina');

const getZoomImageUrl = (renditions: Renditions) =>
  urlOf(renditions, 'kvnMobileZoom', 'kvnZoomAndroid', 'kvnRetinaZoomHigher', 'kvnZoom');

const getThumbnailImageUrl = ({ VIDEO: film, ...renditions }: Renditions) =>
  film ? film.thumbnail : urlOf(renditions, 'thumbnailRetina', 'thumbnailMobile', 'thumbnail');

const getImageFormat = (state: RootState) => state.productPageReducer.data.categories?.[0]?.imageFormat ?? '';

/** Pictures of some products are taller than wide. */
export const isPortrait = (state: RootState) => getImageFormat(state) === 'portrait';

/** Stands for a picture that isn't there. */
export const getImageLoader = (state: RootState) => imageTypeDecider('', getImageFormat(state)).imageLoader;

/** Films that are not meant for phones are left out. */
export const getGalleryPages = createSelector(
  [getProductGallery, isPortrait],
  (gallery, portrait): readonly GalleryPage[] =>
    gallery
      .filter(({ VIDEO: film }) => !film || film.isMobile === true)
      .map((renditions) => {
        const picture = fetchImageByFormat(renditions, portrait) ?? '';
        return {
          picture,
          zoom: getZoomImageUrl(renditions) || picture,
          thumbnail: getThumbnailImageUrl(renditions) ?? '',
          film: renditions.VIDEO && (renditions.VIDEO.url ?? ''),
        };
      }),
);

/** What a screen reader calls a page. */
export const placeOf = (index: number, pages: readonly GalleryPage[]) =>
  `${pages[index]?.film === undefined ? 'Image' : 'Video'} ${index + 1} of ${pages.length}`;
