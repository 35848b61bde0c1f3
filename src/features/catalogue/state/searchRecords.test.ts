import {
  formatCategoryPath,
  getBadgePosition,
  getSubcategories,
  parseBadges,
  parseOtherColors,
  parseSizeVariants,
} from './searchRecords';

test('the records of other colours are parsed, with or without a shade image', () => {
  const [complete, withoutShade, empty] = parseOtherColors(
    ['1#Red#https://i.example/1.jpg#https://i.example/red.jpg', '2#Blue#https://i.example/2.jpg', ''],
    '/small/',
  );
  expect(complete).toEqual({
    code: '1',
    color: { en: 'Red' },
    thumbnailImg: 'https://i.example/small/1.jpg',
    shadeImageUrl: 'https://i.example/small/red.jpg',
  });
  expect(withoutShade).not.toHaveProperty('shadeImageUrl');
  expect(empty).toEqual({ code: '', color: { en: '' }, thumbnailImg: '' });
});

test('the records of sizes and badges are parsed', () => {
  expect(parseSizeVariants(['x#XL#123#true'])).toEqual([{ XL: { code: '123', inStock: 'true' } }]);
  expect(parseBadges({ first: 'false,plp,dark,new,4', second: '' })).toEqual([
    { invisible: 'false', visibility: 'plp', cssStyle: 'dark', code: 'new', position: '4' },
    {},
  ]);
  expect([4, '1', 0, 7, undefined].map(getBadgePosition)).toEqual([
    'right-bottom',
    'left-top',
    undefined,
    undefined,
    undefined,
  ]);
});

const categories = {
  'men#Men#false#men.jpg': 1,
  'women#Women#true': 1,
  'men-shoes#Shoes#false': 1,
  'men-shoes-sport#Sport#false': 1,
  'menswear-ties#Ties#false': 1,
  'cpsale#Sale#false': 1,
};
test.each([
  ['a search shows the top categories that are not hidden', '', 'search', ['men']],
  ['a category page also shows hidden categories', '', 'c', ['men', 'women']],
  ['only the direct subcategories of the opened category are shown', 'men', 'search', ['men-shoes']],
])('%s', (_, parent, page, keys) => {
  expect(getSubcategories(categories, parent, page).map(({ key }) => key)).toEqual(keys);
});

test('categories have a title and an image, and their paths are formatted for analytics', () => {
  expect(getSubcategories(categories)).toEqual([{ key: 'men', title: 'Men', img: 'men.jpg' }]);
  expect(formatCategoryPath('men-shoes-sport')).toBe('Men>Shoes>Sport');
});
