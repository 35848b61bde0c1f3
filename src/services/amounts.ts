/** Amounts are numbers in rupees; whoever shows one puts the currency in front. */

/** To whole paise, half away from zero. Fifteen digits hide that 1.005 is a little less in binary. */
const rounded = (amount: number) =>
  (Math.sign(amount) * Math.round(Number(Math.abs(amount * 100).toPrecision(15)))) / 100;

/** A comma before every three digits; no more decimals than needed. */
export const formatCurrency = (amount: number) =>
  String(rounded(amount)).replace(/\B(?=(\d{3})+(?!\d))/g, ',');

/** What is no number counts as 0. */
export const getFormattedPrice = (amount: unknown) => (typeof amount === 'number' ? rounded(amount) || 0 : 0);

/** Stricter than `Number`: anything but a whole number is NaN. */
export const filterInt = (text: string) => (/^[-+]?(\d+|Infinity)$/.test(text) ? Number(text) : Number.NaN);
