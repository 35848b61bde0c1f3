/** Rules for the fields of a card, and their error messages. A number is only checked for its issuer and its length. */

export interface CardIssuer {
  cardIssuer: 'RuPay' | 'amex' | 'visa' | 'mastercard' | 'unknown';
  cardNumberLength: number;
  cardCvvLength: number;
}

const UNKNOWN_ISSUER: CardIssuer = { cardIssuer: 'unknown', cardNumberLength: 16, cardCvvLength: 3 };

/** The first match counts. RuPay comes first, because its card numbers overlap with those of other issuers. */
const ISSUERS: readonly (CardIssuer & { numberPattern: RegExp })[] = [
  {
    ...UNKNOWN_ISSUER,
    cardIssuer: 'RuPay',
    numberPattern:
      /^(35(2[89]|[3-8]\d)|508[5-9]|6011|6069(8[5-9]|9\d)|607\d([0-7]\d|8[0-4])|608(0\d[1-9]|[1-4]\d\d|500)|652(1[5-9]|[2-9]\d)|653(0\d|1[0-4])|81(7[2-9]|[89]\d)|820[01])/,
  },
  { cardIssuer: 'amex', cardNumberLength: 15, cardCvvLength: 4, numberPattern: /^3[47]/ },
  { ...UNKNOWN_ISSUER, cardIssuer: 'visa', numberPattern: /^4/ },
  { ...UNKNOWN_ISSUER, cardIssuer: 'mastercard', numberPattern: /^5[1-5]/ },
];

/** Finds the issuer of a card number. It stays unknown until the shopper has entered four digits. */
export function getIssuerByNumber(cardNumber: string): CardIssuer {
  if (cardNumber.length < 4) return UNKNOWN_ISSUER;
  return ISSUERS.find(({ numberPattern }) => numberPattern.test(cardNumber)) ?? UNKNOWN_ISSUER;
}

/** Finds the issuer of a saved card by the backend's name for its network, for example "MASTERCARD". */
export const getIssuerByNetwork = (network: string): CardIssuer =>
  ISSUERS.find(({ cardIssuer }) => network.toLowerCase().includes(cardIssuer.toLowerCase())) ??
  UNKNOWN_ISSUER;

const removeNonDigits = (text: string) => text.replace(/\D/g, '');

/**
 * Removes everything but digits, and then shortens the number to the length for its issuer. Spaces must go first,
 * because a pasted number often contains them.
 */
export function getFormattedCardNumberFieldValue(text: string) {
  const digits = removeNonDigits(text);
  return digits.slice(0, getIssuerByNumber(digits).cardNumberLength);
}

const MAX_NAME_LENGTH = 30;

export const getFormattedCardHolderName = (text: string) =>
  text
    .replace(/[^A-Za-z ]/g, '')
    .replace(/ {2,}/g, ' ')
    .slice(0, MAX_NAME_LENGTH);

/** Returns "27" for both "27" and "2027", because phones fill in all four digits. */
const toTwoDigitYear = (digits: string) => (digits.length === 4 ? digits.slice(2) : digits.slice(0, 2));

/**
 * Formats an expiry date as "MM/YY" while the shopper types. The slash appears after the month, and disappears when the
 * shopper deletes the year. Also accepts dates that a phone fills in, such as "1/27" and "12/2027". `previousText` is
 * the field's text before this change.
 */
export function getNormalizedCardExpiryValue(text: string, previousText: string) {
  const [beforeSlash = '', afterSlash] = text.split('/').map(removeNonDigits);
  const isCorrection = !!afterSlash && previousText.includes('/');
  // While the shopper corrects a complete date, each digit stays on its side of the slash.
  if (isCorrection) return `${beforeSlash.slice(0, 2)}/${toTwoDigitYear(afterSlash)}`;

  const isAdding = text.length > previousText.length;
  // "1/" becomes "01". The slash is added again below.
  const textWithFullMonth = isAdding ? text.replace(/^\s*(\d)\s*\//, '0$1') : text;
  const digits = removeNonDigits(textWithFullMonth);
  const month = digits.slice(0, 2);
  const year = toTwoDigitYear(digits.slice(2));
  const hasSlash = !!year || (isAdding && month.length === 2);
  return hasSlash ? `${month}/${year}` : month;
}

export const getFormattedCardCvvValue = (text: string, { cardCvvLength }: CardIssuer) =>
  removeNonDigits(text).slice(0, cardCvvLength);

function validateCardNumberFieldValue(cardNumber: string) {
  // Matches an empty number, and a number in which all digits are the same.
  if (/^(\d?)\1*$/.test(cardNumber)) return 'Enter valid card number';
  const { cardNumberLength } = getIssuerByNumber(cardNumber);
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

function validateCardCvv(cardCvv: string, { cardCvvLength }: CardIssuer) {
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
}: CardFields): CardFields => ({
  cardNumber: validateCardNumberFieldValue(cardNumber),
  cardHolderName: cardHolderName ? '' : 'Enter the name on the card',
  expiryDate: validateCardExpiry(expiryDate),
  cardCvv: validateCardCvv(cardCvv, getIssuerByNumber(cardNumber)),
});
