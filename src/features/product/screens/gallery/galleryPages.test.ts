import { stateAfter } from '../../../../../jest/state';
import type { GalleryRendition, ProductData } from '../../state/productData';
import { productPageSuccess } from '../../state/productPage';
import { getGalleryPages } from './galleryPages';

const pagesOf = (product: ProductData) => getGalleryPages(stateAfter(productPageSuccess(product)));

test.each<[string, string, Record<string, string>, string]>([
  ['upright', 'portrait', { kvnMobileProduct: 'a', carouselRect: 'b' }, 'b'],
  ['square', 'landscape', { carouselRect: 'a', carousel: 'b' }, 'b'],
  ['in the first format that there is', '', { carouselRetina: 'a', kvnRetinaProduct: 'b' }, 'b'],
  ['not at all when that has no address', '', { kvnMobileProduct: '', carousel: 'b' }, ''],
  ['not at all when there is none', 'portrait', { carousel: 'a' }, ''],
])('a picture is shown %s', (_, imageFormat, urls, shown) => {
  const images = Object.entries(urls).map(([format, url]) => ({ format, url }));
  const [page] = pagesOf({ categories: [{ imageFormat }], galleryImages: [{ images }] });
  expect(page?.picture).toBe(shown);
  // Without a larger one, it is enlarged itself.
  expect(page?.zoom).toBe(page?.picture);
});

test('of the films, those that are meant for phones are shown', () => {
  const film = (url: string, isMobile?: boolean): { images: GalleryRendition[] } => ({
    images: [{ format: 'VIDEO', url, thumbnail: 'still', isMobile }],
  });
  const pages = pagesOf({ galleryImages: [film('a', false), film('b', true), film('c')] });
  expect(pages).toEqual([expect.objectContaining({ film: 'b', thumbnail: 'still' })]);
});
