/**
 * Rules for the fields of a card, and their error messages. A number is only checked for its network and its length.
 */

export interface CardNetwork {
  /** Name of the network. */
  cardIssuer: 'RuPay' | 'amex' | 'visa' | 'mastercard' | 'unknown';
  cardNumberLength: number;
  cardCvvLength: number;
}

const UNKNOWN_NETWORK: CardNetwork = { cardIssuer: 'unknown', cardNumberLength: 16, cardCvvLength: 3 };

/** The first match counts. RuPay comes first, because its card numbers overlap with those of other networks. */
const CARD_NETWORKS: readonly (CardNetwork & { numberPattern: RegExp })[] = [
  {
    ...UNKNOWN_NETWORK,
    cardIssuer: 'RuPay',
    numberPattern:
      /^(35(2[89]|[3-8]\d)|508[5-9]|6011|6069(8[5-9]|9\d)|607\d([0-7]\d|8[0-4])|608(0\d[1-9]|[1-4]\d\d|500)|652(1[5-9]|[2-9]\d)|653(0\d|1[0-4])|81(7[2-9]|[89]\d)|820[01])/,
  },
  { cardIssuer: 'amex', cardNumberLength: 15, cardCvvLength: 4, numberPattern: /^3[47]/ },
  { ...UNKNOWN_NETWORK, cardIssuer: 'visa', numberPattern: /^4/ },
  { ...UNKNOWN_NETWORK, cardIssuer: 'mastercard', numberPattern: /^5[1-5]/ },
];

/** Finds the network of a card number. It stays unknown until the shopper has entered four digits. */
export function getNetworkByNumber(cardNumber: string): CardNetwork {
  if (cardNumber.length < 4) return UNKNOWN_NETWORK;
  return CARD_NETWORKS.find(({ numberPattern }) => numberPattern.test(cardNumber)) ?? UNKNOWN_NETWORK;
}

/** Finds the network of a saved card by the backend's name for it, for example "MASTERCARD". */
export const getNetworkByName = (name: string): CardNetwork =>
  CARD_NETWORKS.find(({ cardIssuer }) => name.toLowerCase().includes(cardIssuer.toLowerCase())) ??
  UNKNOWN_NETWORK;

const removeNonDigits = (text: string) => text.replace(/\D/g, '');

/**
 * Removes everything but digits, and then shortens the number to the length for its network. Spaces must go first,
 * because a pasted number often contains them.
 */
export function formatCardNumber(text: string) {
  const digits = removeNonDigits(text);
  return digits.slice(0, getNetworkByNumber(digits).cardNumberLength);
}

const MAX_NAME_LENGTH = 30;

export const formatCardHolderName = (text: string) =>
  text
    .replace(/[^A-Za-z ]/g, '')
    .replace(/ {2,}/g, ' ')
    .slice(0, MAX_NAME_LENGTH);

/** Returns "27" for both "27" and "2027", because phones fill in all four digits. */
const toTwoDigitYear = (digits: string) => (digits.length === 4 ? digits.slice(2) : digits.slice(0, 2));

/**
 * Formats an expiry date as "MM/YY" while the shopper types. The slash appears after the month, and disappears when the
 * shopper deletes the year. Also accepts dates that a phone fills in. `previousText` is the field's text before this
 * change.
 */
export function formatCardExpiry(text: string, previousText: string) {
  const [beforeSlash = '', afterSlash] = text.split('/').map(removeNonDigits);
  const isCorrection = !!afterSlash && previousText.includes('/');
  // While the shopper corrects a complete date, each digit stays on its side of the slash. If they delete the 2 of the
  // month in "12/27", the result is "1/27", not "12/7".
  if (isCorrection) return `${beforeSlash.slice(0, 2)}/${toTwoDigitYear(afterSlash)}`;

  const isAdding = text.length > previousText.length;
  // "1/" becomes "01/", and "1/27" becomes "01/27".
  const textWithFullMonth = isAdding ? text.replace(/^\s*(\d)\s*\//, '0$1') : text;
  const digits = removeNonDigits(textWithFullMonth);
  const month = digits.slice(0, 2);
  const year = toTwoDigitYear(digits.slice(2));
  // "12" becomes "12/" while the shopper types. If they delete the year, "12/" becomes "12".
  const hasSlash = !!year || (isAdding && month.length === 2);
  return hasSlash ? `${month}/${year}` : month;
}

export const formatCardCvv = (text: string, { cardCvvLength }: CardNetwork) =>
  removeNonDigits(text).slice(0, cardCvvLength);

function validateCardNumber(cardNumber: string) {
  // Matches an empty number, and a number in which all digits are the same.
  if (/^(\d?)\1*$/.test(cardNumber)) return 'Enter valid card number';
  const { cardNumberLength } = getNetworkByNumber(cardNumber);
  return cardNumber.length === cardNumberLength ? '' : `Enter a ${cardNumberLength} digit card number`;
}

function validateCardExpiry(expiryDate: string) {
  const [, month = '', year = ''] = /^(\d\d)\/(\d\d)$/.exec(expiryDate) ?? [];
  if (!month) return 'Enter card expiry in MM/YY format';
  const today = new Date();
  const currentYear = today.getFullYear() % 100;
  const currentMonth = today.getMonth() + 1;
  // A card is valid until the end of the month. This compares numbers such as 2708, for August 2027.
  const hasExpired = Number(year + month) < currentYear * 100 + currentMonth;
  const isMonthInvalid = month === '00' || month > '12';
  return hasExpired || isMonthInvalid ? 'Enter a valid card expiry date' : '';
}

function validateCardCvv(cardCvv: string, { cardCvvLength }: CardNetwork) {
  if (!cardCvv) return 'Enter a valid cvv number';
  return cardCvv.length === cardCvvLength ? '' : `Enter a ${cardCvvLength} digit cvv number`;
}

/** Card details as the shopper enters them. */
export interface CardFields {
  cardNumber: string;
  cardHolderName: string;
  expiryDate: string;
  cardCvv: string;
}

/** Returns an error message for each field. The message is empty if the field is correct. */
export const getFieldErrors = ({
  cardNumber,
  cardHolderName,
  expiryDate,
  cardCvv,
}: CardFields): Record<keyof CardFields, string> => ({
  cardNumber: validateCardNumber(cardNumber),
  cardHolderName: cardHolderName ? '' : 'Enter the name on the card',
  expiryDate: validateCardExpiry(expiryDate),
  cardCvv: validateCardCvv(cardCvv, getNetworkByNumber(cardNumber)),
});

/** Names under which the web shop uses this code. */
export {
  formatCardCvv as getFormattedCardCvvValue,
  formatCardExpiry as getNormalizedCardExpiryValue,
  formatCardHolderName as getFormattedCardHolderName,
  formatCardNumber as getFormattedCardNumberFieldValue,
  validateCardNumber as validateCardNumberFieldValue,
};
