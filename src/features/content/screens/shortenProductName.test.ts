import { shortenProductName } from './shortenProductName';

const LONG = 'Quilted cotton jacket with two pocke';

test.each([
  [LONG.slice(0, 35), LONG.slice(0, 35)],
  [`${LONG}ts (Red) (M)`, `${LONG.slice(0, 35)}...(Red) `],
  ['Sneakers (Off White)', 'Sneakers (Off White)'],
  [undefined, ''],
])('the product name "%s" is shortened to "%s"', (name, short) =>
  expect(shortenProductName(name)).toBe(short),
);
