import { getPromotionPath } from '@/services/navigation/links';
import { getStateAfter } from '../../../../jest/state';
import { getFilterData, initFilter } from './filter';
import { buildListingPath, normalizeListingPath, parseListingPath } from './listingPath';

/** Parses a path and builds it again. */
const rebuildPath = (path: string) =>
  buildListingPath(getFilterData(getStateAfter(initFilter({ ...parseListingPath(path), asPath: path }))));

const PATHS: [what: string, path: string, query: object, rebuiltPath?: string][] = [
  ['a category', '/in/en/c/women-tops', { page: 'c', cid: 'women-tops', q: '', p: 0 }],
  [
    'a category with all kinds of filters',
    '/in/en/c/women-tops?q=%3Acolor_uFilter%3ARed&price=500,1500&range=0,4999&discount=20,100',
    { cid: 'women-tops', q: ':color_uFilter:Red', price: '500,1500', range: '0,4999', discount: '20,100' },
  ],
  [
    'a price filter without the previous price range',
    '/in/en/c/women-tops?price=0,499&discount=20,100',
    { q: '', price: '0,499', range: undefined, discount: '20,100' },
  ],
  [
    "a search with the web shop's facet names",
    '/in/en/search?q=red%20shirt%3Acolor.en%3ARed%3Acolor.en%3ABlue%3Aindex%3Aprice',
    { page: 'search', q: 'red shirt:color.en:Red:color.en:Blue:index:price' },
    '/in/en/search?q=red%20shirt%3Acolor_uFilter%3ARed%3Acolor_uFilter%3ABlue%3Aindex%3Aprice',
  ],
  [
    'a search term with special characters',
    '/in/en/search?discount=20,100&q=a%26b%3D50%25%2B%3F',
    { q: 'a&b=50%+?' },
    '/in/en/search?q=a%26b%3D50%25%2B%3F&discount=20,100',
  ],
  ['a search term in Hindi', '/in/en/search?q=%E0%A4%B8%E0%A4%BE%E0%A4%A1%E0%A4%BC%E0%A5%80', { q: 'साड़ी' }],
  ['a search term with an unencoded "%"', '/in/en/search?q=50%', { q: '50%' }, '/in/en/search?q=50%25'],
  ['a search term in the path', '/in/en/s/red-shirts', { page: 's', sid: 'red-shirts', q: '' }],
  [
    'a search term in the path, with a facet',
    '/in/en/s/red-shirts?q=red-shirts%3Afit_uFilter%3ASlim',
    { page: 's', sid: 'red-shirts' },
  ],
  [
    'a later page, which becomes the first one',
    '/in/en/search?q=shirt&p=2',
    { q: 'shirt', p: 2 },
    '/in/en/search?q=shirt',
  ],
  [
    'a search term with slashes',
    '/in/en/search?q=a/c/b',
    { page: 'search', q: 'a/c/b' },
    '/in/en/search?q=a%2Fc%2Fb',
  ],
];
test.each(PATHS)('a listing path can be parsed and built again: %s', (_, path, query, rebuiltPath = path) => {
  expect(parseListingPath(path)).toMatchObject(query);
  expect(rebuildPath(path)).toBe(rebuiltPath);
});

test('campaign parameters are removed from the path of a listing', () => {
  const clean = (path: string) => normalizeListingPath(path, ['discount']);
  expect(clean('/in/en/c/tops?utm_source=push')).toBe('/in/en/c/tops');
  expect(clean('/in/en/search?gclid=1&q=shirt&discount=0,10&p=1')).toBe('/in/en/search?q=shirt&p=1');
  // Mail programs and campaigns may add a "/" or a fragment.
  expect(clean('/in/en/c/tops/?utm_source=mail#top')).toBe('/in/en/c/tops');
  expect(clean('/in/en/search?q=and/or/#top')).toBe('/in/en/search?q=and/or/');
});

test.each([
  ['Buy 2 get 1', '/search?q=:allPromotions.en:Buy 2 get 1'],
  ['50% off & more', '/search?q=%3AallPromotions.en%3A50%25%20off%20%26%20more'],
  ['Diwali: sale #1', '/search?q=%3AallPromotions.en%3ADiwali%253A%20sale%20%231'],
])('a link to the promotion "%s" contains its whole title', (title, path) => {
  expect(getPromotionPath(title)).toBe(path);
  const { q } = getFilterData(getStateAfter(initFilter({ ...parseListingPath(path), asPath: path })));
  expect(q).toEqual({ searched: '', facets: { allPromotions_uFilter: [title] } });
});
