import { getSizeBoxWidth } from './SizeBox';

const LETTERS = ['XS', 'S', 'M', 'L', 'XL', 'XXL'];
const AGES = ['2-3Y', '4-5Y', '6-7Y', '8-9Y', '10-11Y', '12-13Y'];

test.each([
  [390, 1, LETTERS, [3, 3]],
  [320, 1, LETTERS, [3, 3]],
  [390, 1, LETTERS.slice(1), [5]],
  [390, 1, ['28', ...LETTERS], [4, 3]],
  [480, 1, LETTERS, [6]],
  [390, 1, AGES.slice(1), [3, 2]],
  [390, 2, AGES, [2, 2, 2]],
  [320, 1, ['One Size'], [1]],
])(
  'on a screen of %s points with a font scale of %s, the sizes %j form rows of %j',
  (width, fontScale, sizes, rows) => {
    const box = getSizeBoxWidth(
      sizes.map((size) => ({ size })),
      { width, height: 844, scale: 2, fontScale },
    );
    const most = Math.floor((width - 24) / (box + 8));
    const found = rows.map((_, row) => Math.min(most, sizes.length - row * most));
    expect(found).toEqual(rows);
  },
);
