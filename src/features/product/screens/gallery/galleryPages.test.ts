import { getStateAfter } from '../../../../../jest/state';
import type { GalleryRendition, ProductData } from '../../state/productData';
import { productPageSuccess } from '../../state/productPage';
import { getGalleryPages } from './galleryPages';

const pagesOf = (product: ProductData) => getGalleryPages(getStateAfter(productPageSuccess(product)));

test.each<[string, string, Record<string, string>, string]>([
  ['portrait images in a portrait format', 'portrait', { kvnMobileProduct: 'a', carouselRect: 'b' }, 'b'],
  ['other images in a square format', 'landscape', { carouselRect: 'a', carousel: 'b' }, 'b'],
  ['the most suitable of the available formats', '', { carouselRetina: 'a', kvnRetinaProduct: 'b' }, 'b'],
  ['no image if the most suitable format has an empty URL', '', { kvnMobileProduct: '', carousel: 'b' }, ''],
  ['no image if no format is suitable', 'portrait', { carousel: 'a' }, ''],
])('the gallery shows %s', (_, imageFormat, urls, shown) => {
  const images = Object.entries(urls).map(([format, url]) => ({ format, url }));
  const [page] = pagesOf({ categories: [{ imageFormat }], galleryImages: [{ images }] });
  expect(page?.imageUrl).toBe(shown);
  // Without a larger image, the full-screen view shows the same one.
  expect(page?.zoomImageUrl).toBe(page?.imageUrl);
});

test('the gallery shows only the videos that are meant for phones', () => {
  const createVideo = (url: string, isMobile?: boolean): { images: GalleryRendition[] } => ({
    images: [{ format: 'VIDEO', url, thumbnail: 'still', isMobile }],
  });
  const pages = pagesOf({
    galleryImages: [createVideo('a', false), createVideo('b', true), createVideo('c')],
  });
  expect(pages).toEqual([expect.objectContaining({ videoUrl: 'b', thumbnailUrl: 'still' })]);
});
