/** The tags of everything that is sold: a size's code as EAN-13, and the bars that say it. */

export function barcodeOf(code: string) {
  const digits = `890${code.padStart(9, '0')}`;
  const sum = [...digits].reduce((all, digit, at) => all + Number(digit) * (at % 2 ? 3 : 1), 0);
  return `${digits}${(10 - (sum % 10)) % 10}`;
}

/** Undefined for a number that stands on no tag. */
export function codeOnTag(barcode: string) {
  const code = barcode.slice(3, 12).replace(/^0+/, '');
  return barcodeOf(code) === barcode ? code : undefined;
}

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

/** "1" is a bar, "0" a gap. The first digit, an 8, shows only in which others of the left half are mirrored. */
export function barsOf(barcode: string) {
  const [left, right] = [barcode.slice(1, 7), barcode.slice(7)].map((half) =>
    [...half].map((digit) => DIGIT_BARS[Number(digit)] ?? ''),
  ) as [string[], string[]];
  const first = left.map((bars, at) => ([1, 3, 4].includes(at) ? mirrorBars(invertBars(bars)) : bars));
  return `101${first.join('')}01010${right.map(invertBars).join('')}101`;
}
