/*
 * Checks rounding, formatting and parsing at the values where floating-point numbers or loose
 * conversion would give a wrong result.
 */
import { formatCurrency, parseInteger, roundPrice } from './amounts';

// 1.005 * 100 is slightly below 100.5; 15 significant digits restore 100.5, which rounds to 101
// and gives 1.01.
test.each([
  [999, '999'],
  [1000, '1,000'],
  [1200000.5, '1,200,000.5'],
  [12.345, '12.35'],
  [1.005, '1.01'],
  [-1234.565, '-1,234.57'],
  [0.1 + 0.2 - 0.3, '0'],
  [99999.999, '100,000'],
])('an amount is rounded to whole paise and gets commas: %d is shown as %s', (amount, text) => {
  expect(formatCurrency(amount)).toBe(text);
});

// -0.001 rounds to -0, which `toBe` distinguishes from 0, so this row needs the `|| 0` in
// `roundPrice`.
test.each([
  [1234567.891, 1234567.89],
  ['12', 0],
  [Number.NaN, 0],
  [-0.001, 0],
  [undefined, 0],
])('a price is rounded, and anything but a number counts as 0: %p becomes %d', (amount, price) => {
  expect(roundPrice(amount)).toBe(price);
});

// `Number('')` would be 0 and `Number(' 4')` would be 4; the pattern rejects both first.
test.each([
  ['+42', 42],
  ['-Infinity', Number.NEGATIVE_INFINITY],
  ['4.2', Number.NaN],
  ['', Number.NaN],
  [' 4', Number.NaN],
])('parseInteger only accepts whole numbers: "%s" becomes %d', (text, number) => {
  expect(parseInteger(text)).toBe(number);
});
