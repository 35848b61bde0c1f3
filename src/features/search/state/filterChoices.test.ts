import { stateAfter } from '../../../../jest/state';
import { type FilterRecord, getFilterData, initFilter } from './filter';
import { getFilterChips, hasFilters, removeAllFilters, setChosenValues, toggleValue } from './filterChoices';
import { formAsPath, parseListingPath } from './listingPath';

/** As the listing reads its path. */
const filterOf = (asPath: string) =>
  getFilterData(stateAfter(initFilter({ ...parseListingPath(asPath), asPath })));

const shirts = '/in/en/search?q=shirt';
const all = `${shirts}%3Aindex%3Aprice%3Acolor_uFilter%3Ared&price=300,800&range=0,4999&discount=20,100`;

test.each<[string, string, (filter: FilterRecord) => FilterRecord, string]>([
  [
    'a colour in a category',
    '/in/en/c/women',
    (filter) => toggleValue(filter, 'color_uFilter', 'red'),
    '/in/en/c/women?q=%3Acolor_uFilter%3Ared',
  ],
  [
    'another colour beside it',
    `${shirts}%3Acolor_uFilter%3Ared%3AsizeAll_uFilter%3AM`,
    (filter) => toggleValue(filter, 'color_uFilter', 'blue'),
    `${shirts}%3Acolor_uFilter%3Ared%3Acolor_uFilter%3Ablue%3AsizeAll_uFilter%3AM`,
  ],
  [
    'the only colour again',
    `${shirts}%3Acolor_uFilter%3Ared&p=3`,
    (filter) => toggleValue(filter, 'color_uFilter', 'red'),
    shirts,
  ],
  [
    'a brand with signs of the path in its name',
    '/in/en/s/red-shirts',
    (filter) => toggleValue(filter, 'manufacturerName_uFilter', 'A: B & C?'),
    '/in/en/s/red-shirts?q=red-shirts%3AmanufacturerName_uFilter%3AA%253A%20B%20%26%20C%3F',
  ],
  [
    'the same brand again',
    '/in/en/s/red-shirts?q=red-shirts%3AmanufacturerName_uFilter%3AA%253A%20B%20%26%20C%3F',
    (filter) => toggleValue(filter, 'manufacturerName_uFilter', 'A: B & C?'),
    '/in/en/s/red-shirts',
  ],
  ['an order', shirts, (filter) => setChosenValues(filter, 'index', ['name']), `${shirts}%3Aindex%3Aname`],
  [
    'a price in a term with signs of its own',
    '/in/en/search?q=50%25%20%26%20more',
    (filter) => ({ ...filter, price: ['300', '800'], range: ['0', '4999'] }),
    '/in/en/search?q=50%25%20%26%20more&price=300,800&range=0,4999',
  ],
  ['nothing but the term', all, removeAllFilters, shirts],
])('choosing %s', (_, path, choose, expected) => {
  expect(formAsPath(choose(filterOf(path)))).toBe(expected);
});

test('each chip takes back what it names, and nothing else', () => {
  expect(
    getFilterChips(filterOf(all)).map(({ label, remainingFilters }) => [label, formAsPath(remainingFilters)]),
  ).toEqual([
    ['₹300 - ₹800', `${shirts}%3Aindex%3Aprice%3Acolor_uFilter%3Ared&discount=20,100`],
    ['20% and above', `${shirts}%3Aindex%3Aprice%3Acolor_uFilter%3Ared&price=300,800&range=0,4999`],
    ['red', `${shirts}%3Aindex%3Aprice&price=300,800&range=0,4999&discount=20,100`],
  ]);
});

test('each range of prices has a chip of its own', () => {
  const chips = getFilterChips(filterOf('/in/en/c/tops?price=0,499,900,999&range=0,4999'));
  expect(chips.map(({ label, remainingFilters }) => [label, formAsPath(remainingFilters)])).toEqual([
    ['₹0 - ₹499', '/in/en/c/tops?price=900,999&range=0,4999'],
    ['₹900 - ₹999', '/in/en/c/tops?price=0,499&range=0,4999'],
  ]);
});

test.each([
  [shirts, false],
  [`${shirts}%3Aindex%3Aprice%3AallCategories%3Amen`, false],
  [`${shirts}%3AsizeAll_uFilter%3AM`, true],
  [`${shirts}&discount=0,10`, true],
  [`${shirts}&discount=half&price=low,high`, false],
  ['/in/en/c/women?price=0,499', true],
])('%s is narrowed: %s', (path, expected) => {
  expect(hasFilters(filterOf(path))).toBe(expected);
});
