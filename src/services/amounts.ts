/** Rounds and formats prices in rupees. The results don't contain a currency sign. */

/**
 * Rounds to whole paise, which are hundredths of a rupee. `toPrecision` is necessary because JavaScript stores 1.005 as
 * 1.00499…, which would be rounded to 1 instead of 1.01.
 */
const roundToPaise = (amount: number) =>
  (Math.sign(amount) * Math.round(Number(Math.abs(amount * 100).toPrecision(15)))) / 100;

/** Formats an amount with a comma between thousands and with as few decimals as possible, such as "1,200.5". */
export const formatCurrency = (amount: number) =>
  String(roundToPaise(amount)).replace(/\B(?=(\d{3})+(?!\d))/g, ',');

/** Rounds a price. Returns 0 if it isn't a number. */
export const roundPrice = (amount: unknown) => (typeof amount === 'number' ? roundToPaise(amount) || 0 : 0);

/** Parses a whole number. Returns NaN for any other text, such as "4.2" or "". */
export const parseInteger = (text: string) =>
  /^[-+]?(\d+|Infinity)$/.test(text) ? Number(text) : Number.NaN;

/** Names under which the web shop uses this code. */
export { parseInteger as filterInt, roundPrice as getFormattedPrice };
