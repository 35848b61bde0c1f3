/** What a card's fields take, and what is said of a wrong entry. Numbers are judged by issuer and length alone. */

export interface CardIssuer {
  cardIssuer: 'RuPay' | 'amex' | 'visa' | 'mastercard' | 'unknown';
  cardNumberLength: number;
  cardCvvLength: number;
}

const UNKNOWN: CardIssuer = { cardIssuer: 'unknown', cardNumberLength: 16, cardCvvLength: 3 };

/** The first that fits counts: RuPay has numbers in the ranges of others. */
const ISSUERS: readonly (CardIssuer & { begins: RegExp })[] = [
  {
    ...UNKNOWN,
    cardIssuer: 'RuPay',
    begins:
      /^(35(2[89]|[3-8]\d)|508[5-9]|6011|6069(8[5-9]|9\d)|607\d([0-7]\d|8[0-4])|608(0\d[1-9]|[1-4]\d\d|500)|652(1[5-9]|[2-9]\d)|653(0\d|1[0-4])|81(7[2-9]|[89]\d)|820[01])/,
  },
  { cardIssuer: 'amex', cardNumberLength: 15, cardCvvLength: 4, begins: /^3[47]/ },
  { ...UNKNOWN, cardIssuer: 'visa', begins: /^4/ },
  { ...UNKNOWN, cardIssuer: 'mastercard', begins: /^5[1-5]/ },
];

/** Nobody is named before the fourth digit. */
export const issuerOfNumber = (cardNumber: string): CardIssuer =>
  (cardNumber.length > 3 && ISSUERS.find(({ begins }) => begins.test(cardNumber))) || UNKNOWN;

/** By what the services call a saved card's network. */
export const issuerOfNetwork = (network: string): CardIssuer =>
  ISSUERS.find(({ cardIssuer }) => network.toLowerCase().includes(cardIssuer.toLowerCase())) ?? UNKNOWN;

const digitsOf = (text: string) => text.replace(/\D/g, '');

/** Of a pasted number the issuer is known only once the blanks are gone; then its length counts. */
export function getFormattedCardNumberFieldValue(text: string) {
  const digits = digitsOf(text);
  return digits.slice(0, issuerOfNumber(digits).cardNumberLength);
}

export const getFormattedCardHolderName = (text: string) =>
  text
    .replace(/[^A-Za-z ]/g, '')
    .replace(/ {2,}/g, ' ')
    .slice(0, 30);

/** Phones fill in all four digits. */
const yearOf = (digits: string) => (digits.length === 4 ? digits.slice(2) : digits.slice(0, 2));

/**
 * "MM/YY", with the slash coming and going by itself. Phones fill in "1/27" and "12/2027" too.
 * `previous`: what the field has shown before.
 */
export function getNormalizedCardExpiryValue(text: string, previous: string) {
  const isLonger = text.length > previous.length;
  const [start = '', end] = text.split('/').map(digitsOf);
  // Month and year are corrected each in its place.
  if (end && previous.includes('/')) return `${start.slice(0, 2)}/${yearOf(end)}`;
  const digits = digitsOf(isLonger ? text.replace(/^\s*(\d)\s*\//, '0$1') : text);
  const month = digits.slice(0, 2);
  const year = yearOf(digits.slice(2));
  return year || (isLonger && month.length === 2) ? `${month}/${year}` : month;
}

export const getFormattedCardCvvValue = (text: string, { cardCvvLength }: CardIssuer) =>
  digitsOf(text).slice(0, cardCvvLength);

function validateCardNumberFieldValue(cardNumber: string) {
  // Also when it is empty.
  if (/^(\d?)\1*$/.test(cardNumber)) return 'Enter valid card number';
  const { cardNumberLength } = issuerOfNumber(cardNumber);
  return cardNumber.length === cardNumberLength ? '' : `Enter a ${cardNumberLength} digit card number`;
}

function validateCardExpiry(expiryDate: string) {
  const [, month = '', year = ''] = /^(\d\d)\/(\d\d)$/.exec(expiryDate) ?? [];
  if (!month) return 'Enter card expiry in MM/YY format';
  const today = new Date();
  // A card is good until its month is over.
  const isOver = Number(year + month) < (today.getFullYear() % 100) * 100 + today.getMonth() + 1;
  return isOver || month === '00' || month > '12' ? 'Enter a valid card expiry date' : '';
}

function validateCardCvv(cardCvv: string, { cardCvvLength }: CardIssuer) {
  if (!cardCvv) return 'Enter a valid cvv number';
  return cardCvv.length === cardCvvLength ? '' : `Enter a ${cardCvvLength} digit cvv number`;
}

/** What the shopper types. */
export interface CardFields {
  cardNumber: string;
  cardHolderName: string;
  expiryDate: string;
  cardCvv: string;
}

/** What is wrong with each field; empty where nothing is. */
export const problemsOf = ({ cardNumber, cardHolderName, expiryDate, cardCvv }: CardFields): CardFields => ({
  cardNumber: validateCardNumberFieldValue(cardNumber),
  cardHolderName: cardHolderName ? '' : 'Enter the name on the card',
  expiryDate: validateCardExpiry(expiryDate),
  cardCvv: validateCardCvv(cardCvv, issuerOfNumber(cardNumber)),
});
