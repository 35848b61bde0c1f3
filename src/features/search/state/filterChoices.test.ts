import { getStateAfter } from '../../../../jest/state';
import { getFilterData, initFilter, type ListingFilters } from './filter';
import {
  getFilterChips,
  hasFilters,
  removeAllFilters,
  setChosenValues,
  toggleFacetValue,
} from './filterChoices';
import { buildListingPath, parseListingPath } from './listingPath';

/** Returns the filters of the listing at this path. */
const filterOf = (asPath: string) =>
  getFilterData(getStateAfter(initFilter({ ...parseListingPath(asPath), asPath })));

const shirts = '/in/en/search?q=shirt';
const all = `${shirts}%3Aindex%3Aprice%3Acolor_uFilter%3Ared&price=300,800&range=0,4999&discount=20,100`;

const CHOICES: [
  what: string,
  path: string,
  choose: (filters: ListingFilters) => ListingFilters,
  newPath: string,
][] = [
  [
    'choosing a colour in a category',
    '/in/en/c/women',
    (filters) => toggleFacetValue(filters, 'color_uFilter', 'red'),
    '/in/en/c/women?q=%3Acolor_uFilter%3Ared',
  ],
  [
    'choosing a second colour',
    `${shirts}%3Acolor_uFilter%3Ared%3AsizeAll_uFilter%3AM`,
    (filters) => toggleFacetValue(filters, 'color_uFilter', 'blue'),
    `${shirts}%3Acolor_uFilter%3Ared%3Acolor_uFilter%3Ablue%3AsizeAll_uFilter%3AM`,
  ],
  [
    'removing the only colour',
    `${shirts}%3Acolor_uFilter%3Ared&p=3`,
    (filters) => toggleFacetValue(filters, 'color_uFilter', 'red'),
    shirts,
  ],
  [
    'choosing a brand with special characters in its name',
    '/in/en/s/red-shirts',
    (filters) => toggleFacetValue(filters, 'manufacturerName_uFilter', 'A: B & C?'),
    '/in/en/s/red-shirts?q=red-shirts%3AmanufacturerName_uFilter%3AA%253A%20B%20%26%20C%3F',
  ],
  [
    'removing a brand with special characters in its name',
    '/in/en/s/red-shirts?q=red-shirts%3AmanufacturerName_uFilter%3AA%253A%20B%20%26%20C%3F',
    (filters) => toggleFacetValue(filters, 'manufacturerName_uFilter', 'A: B & C?'),
    '/in/en/s/red-shirts',
  ],
  [
    'choosing a sort order',
    shirts,
    (filters) => setChosenValues(filters, 'index', ['name']),
    `${shirts}%3Aindex%3Aname`,
  ],
  [
    'choosing a price when the search term has special characters',
    '/in/en/search?q=50%25%20%26%20more',
    (filters) => ({ ...filters, price: ['300', '800'], range: ['0', '4999'] }),
    '/in/en/search?q=50%25%20%26%20more&price=300,800&range=0,4999',
  ],
  ['removing all filters', all, removeAllFilters, shirts],
];
test.each(CHOICES)('the listing gets a new path after %s', (_, path, choose, newPath) => {
  expect(buildListingPath(choose(filterOf(path)))).toBe(newPath);
});

test('each chip removes only its own filter', () => {
  expect(
    getFilterChips(filterOf(all)).map(({ label, remainingFilters }) => [
      label,
      buildListingPath(remainingFilters),
    ]),
  ).toEqual([
    ['₹300 - ₹800', `${shirts}%3Aindex%3Aprice%3Acolor_uFilter%3Ared&discount=20,100`],
    ['20% and above', `${shirts}%3Aindex%3Aprice%3Acolor_uFilter%3Ared&price=300,800&range=0,4999`],
    ['red', `${shirts}%3Aindex%3Aprice&price=300,800&range=0,4999&discount=20,100`],
  ]);
});

test('each price range has its own chip', () => {
  const chips = getFilterChips(filterOf('/in/en/c/tops?price=0,499,900,999&range=0,4999'));
  expect(chips.map(({ label, remainingFilters }) => [label, buildListingPath(remainingFilters)])).toEqual([
    ['₹0 - ₹499', '/in/en/c/tops?price=900,999&range=0,4999'],
    ['₹900 - ₹999', '/in/en/c/tops?price=0,499&range=0,4999'],
  ]);
});

test.each([
  ["a search term doesn't count", false, shirts],
  ["a sort order or a category doesn't count", false, `${shirts}%3Aindex%3Aprice%3AallCategories%3Amen`],
  ['a size counts', true, `${shirts}%3AsizeAll_uFilter%3AM`],
  ['a discount counts', true, `${shirts}&discount=0,10`],
  ["an invalid price or discount doesn't count", false, `${shirts}&discount=half&price=low,high`],
  ['a price counts', true, '/in/en/c/women?price=0,499'],
])('%s as a filter', (_, expected, path) => {
  expect(hasFilters(filterOf(path))).toBe(expected);
});
