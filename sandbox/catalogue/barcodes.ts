/** The EAN-13 barcodes on price tags. They contain the code of a product's size. */

/** Returns the 13 digits of the barcode: the country prefix 890, the size's code and a check digit. */
export function barcodeOf(code: string) {
  const digits = `890${code.padStart(9, '0')}`;
  const sum = [...digits].reduce((total, digit, index) => total + Number(digit) * (index % 2 ? 3 : 1), 0);
  return `${digits}${(10 - (sum % 10)) % 10}`;
}

/** Returns the size's code from a barcode, or undefined if the barcode isn't valid. */
export function parseBarcode(barcode: string) {
  const code = barcode.slice(3, 12).replace(/^0+/, '');
  return barcodeOf(code) === barcode ? code : undefined;
}

/** The bars of each digit from 0 to 9. "1" is a black bar, and "0" is a gap. */
const DIGIT_BARS = [
  '0001101',
  '0011001',
  '0010011',
  '0111101',
  '0100011',
  '0110001',
  '0101111',
  '0111011',
  '0110111',
  '0001011',
];
const invertBars = (bars: string) => bars.replace(/./g, (bar) => (bar === '1' ? '0' : '1'));
const mirrorBars = (bars: string) => [...bars].reverse().join('');

/**
 * Returns the bars of a barcode from left to right: "1" is a black bar, and "0" is a gap. The first digit has no bars
 * of its own. It determines which digits of the left half are mirrored, and it is always 8 here.
 */
export function toBars(barcode: string) {
  const [left, right] = [barcode.slice(1, 7), barcode.slice(7)].map((half) =>
    [...half].map((digit) => DIGIT_BARS[Number(digit)] ?? ''),
  ) as [string[], string[]];
  const leftBars = left.map((bars, index) =>
    [1, 3, 4].includes(index) ? mirrorBars(invertBars(bars)) : bars,
  );
  return `101${leftBars.join('')}01010${right.map(invertBars).join('')}101`;
}
