/** The EAN-13 barcodes on price tags. They contain the code of a product's size. */

/** Returns the 13 digits of a barcode: the country prefix 890, the code of a product's size and a check digit. */
export function createBarcode(sizeCode: string) {
  const digits = `890${sizeCode.padStart(9, '0')}`;
  // Every second digit counts three times. The check digit makes the sum a multiple of ten.
  const sum = [...digits].reduce((total, digit, index) => total + Number(digit) * (index % 2 ? 3 : 1), 0);
  const checkDigit = (10 - (sum % 10)) % 10;
  return `${digits}${checkDigit}`;
}

/** Returns the code of a product's size from its barcode, or undefined if the barcode isn't valid. */
export function getSizeCodeFromBarcode(barcode: string) {
  const sizeCode = barcode.slice(3, 12).replace(/^0+/, '');
  return createBarcode(sizeCode) === barcode ? sizeCode : undefined;
}

/** The bars of each digit from 0 to 9. "1" is black, and "0" is white. */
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
const getDigitBars = (digits: string) => [...digits].map((digit) => DIGIT_BARS[Number(digit)] ?? '');
const invertBars = (bars: string) => bars.replace(/./g, (bar) => (bar === '1' ? '0' : '1'));
const mirrorBars = (bars: string) => [...bars].reverse().join('');

/**
 * Positions of the digits in the left half whose bars are mirrored and inverted. They encode the first digit of the
 * barcode, which has no bars of its own and is always 8 here.
 */
const MIRRORED_POSITIONS = [1, 3, 4];

/** Returns the bars of a barcode from left to right. "1" is black, and "0" is white. */
export function getBars(barcode: string) {
  const leftBars = getDigitBars(barcode.slice(1, 7)).map((bars, position) =>
    MIRRORED_POSITIONS.includes(position) ? mirrorBars(invertBars(bars)) : bars,
  );
  const rightBars = getDigitBars(barcode.slice(7)).map(invertBars);
  return `101${leftBars.join('')}01010${rightBars.join('')}101`;
}
