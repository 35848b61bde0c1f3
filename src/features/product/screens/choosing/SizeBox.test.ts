import { getSizeBoxWidth } from './SizeBox';

const LETTERS = ['XS', 'S', 'M', 'L', 'XL', 'XXL'];
const AGES = ['2-3Y', '4-5Y', '6-7Y', '8-9Y', '10-11Y', '12-13Y'];

test.each([
  ['six sizes form two rows of three', 390, 1, LETTERS, [3, 3]],
  ['six sizes form two rows of three on a small phone, too', 320, 1, LETTERS, [3, 3]],
  ['five sizes fit in one row', 390, 1, LETTERS.slice(1), [5]],
  ['seven sizes form rows of four and three', 390, 1, ['28', ...LETTERS], [4, 3]],
  ['six sizes fit in one row on a wide screen', 480, 1, LETTERS, [6]],
  ['five sizes with long names form rows of three and two', 390, 1, AGES.slice(1), [3, 2]],
  ['six sizes with long names form three rows of two in a large font', 390, 2, AGES, [2, 2, 2]],
  ['a single size has its own row', 320, 1, ['One Size'], [1]],
])('%s', (_, width, fontScale, sizes, rows) => {
  const boxWidth = getSizeBoxWidth(
    sizes.map((size) => ({ size })),
    { width, height: 844, scale: 2, fontScale },
  );
  const boxesPerRow = Math.floor((width - 24) / (boxWidth + 8));
  const actualRows = rows.map((_row, index) => Math.min(boxesPerRow, sizes.length - index * boxesPerRow));
  expect(actualRows).toEqual(rows);
});
