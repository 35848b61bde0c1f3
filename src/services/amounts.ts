/** Calculates and formats prices, which are numbers in rupees. The callers add the currency sign. */

/**
 * Rounds to whole paise. `toPrecision` corrects inexact binary numbers: 1.005 is stored as 1.00499… but must become
 * 1.01.
 */
const roundToPaise = (amount: number) =>
  (Math.sign(amount) * Math.round(Number(Math.abs(amount * 100).toPrecision(15)))) / 100;

/** Formats an amount with a comma before every three digits, and only as many decimals as it needs. */
export const formatCurrency = (amount: number) =>
  String(roundToPaise(amount)).replace(/\B(?=(\d{3})+(?!\d))/g, ',');

/** Rounds a price. Returns 0 for anything but a number. */
export const getFormattedPrice = (amount: unknown) =>
  typeof amount === 'number' ? roundToPaise(amount) || 0 : 0;

/** Parses a whole number. Returns NaN for any other text, also for "4.2" or "". */
export const filterInt = (text: string) => (/^[-+]?(\d+|Infinity)$/.test(text) ? Number(text) : Number.NaN);
