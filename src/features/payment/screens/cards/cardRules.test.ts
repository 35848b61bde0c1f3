/*
 * Checks the card rules through their exported functions, mostly with tables of inputs and
 * expected results. The first tables cover how a network is recognised and how the number and name
 * are cleaned. The expiry date is tested as a sequence of edits, because its format depends on the
 * text before each change. The last tables start from one valid card, change some fields and
 * compare the error messages, with a fake clock where the current date matters.
 */
import {
  type CardFields,
  type CardNetwork,
  formatCardExpiry,
  formatCardHolderName,
  formatCardNumber,
  getFieldErrors,
  getNetworkByName,
  getNetworkByNumber,
} from './cardRules';

// The columns follow the order of the placeholders in the title. Many numbers sit at the edge of a
// range: 608500 is still RuPay, but 608501 is not. "378" is unknown although it starts like an
// Amex card, because fewer than four digits are not matched.
test.each<[network: CardNetwork['cardIssuer'], digits: number, cvv: number, firstDigits: string]>([
  ['RuPay', 16, 3, '3528 3589 5085 6011 8172 8201 65215 65314 606985 607084 607184 608500'],
  ['amex', 15, 4, '3400 3782'],
  ['visa', 16, 3, '4000 4111111111111111'],
  ['mastercard', 16, 3, '5105 5599'],
  ['unknown', 16, 3, '378 3527 5084 5600 6069 6521 65315 606984 607085 608501'],
  ['unknown', 16, 3, ''],
])('%s cards need %i digits and a CVV of %i, and are recognised by their first digits', (...row) => {
  const [cardIssuer, cardNumberLength, cardCvvLength, firstDigits] = row;
  for (const number of firstDigits.split(' ')) {
    // A network that is found also carries its `numberPattern`, so `toEqual` would fail here.
    expect(getNetworkByNumber(number)).toMatchObject({ cardIssuer, cardNumberLength, cardCvvLength });
  }
});

// Names match regardless of case, and also as part of a longer name, as in "AMEX_CREDIT".
test.each([
  ['MasterCard', 'mastercard'],
  ['RUPAY', 'RuPay'],
  ['AMEX_CREDIT', 'amex'],
  ['MAESTRO', 'unknown'],
  ['', 'unknown'],
])('a saved card of the network "%s" is recognised as %s', (network, cardIssuer) =>
  expect(getNetworkByName(network)).toMatchObject({ cardIssuer }),
);

// The limit depends on the network: the 17 digits of the second row are cut to 16, and the 16
// digits of the last, an Amex number, to 15.
test.each([
  ['4111 1111 1111 1111', '4111111111111111'],
  ['4111-1111-1111-11119', '4111111111111111'],
  [' 3782 822463 10005\n', '378282246310005'],
  ['3782 822463 100059', '378282246310005'],
])('a card number keeps only its digits, up to its full length: "%s" becomes %s', (text, cardNumber) =>
  expect(formatCardNumber(text)).toBe(cardNumber),
);

// The space at the end of "Asha K Menon " has to stay. If it were trimmed, the shopper could not
// type a space before the next word.
test.each([
  ['Asha  K. Menon 2', 'Asha K Menon '],
  ['A'.repeat(31), 'A'.repeat(30)],
])('a name keeps only letters and single spaces, up to 30 characters: "%s" becomes "%s"', (text, name) =>
  expect(formatCardHolderName(text)).toBe(name),
);

/** Each pair contains the field's text after one more change by the shopper, and the text that the field then shows. */
const EXPIRY_DATE_CHANGES: [how: string, changes: [text: string, shown: string][]][] = [
  [
    'typed',
    [
      ['1', '1'],
      ['12', '12/'],
      ['12/3', '12/3'],
      ['12/34', '12/34'],
      ['12/345', '12/34'],
    ],
  ],
  [
    'typed with a slash',
    [
      ['1', '1'],
      ['12', '12/'],
      ['12//', '12/'],
      ['12/3', '12/3'],
    ],
  ],
  [
    'typed without a leading zero',
    [
      ['1', '1'],
      ['1/', '01/'],
      ['01/3', '01/3'],
    ],
  ],
  [
    'deleted',
    [
      ['12/34', '12/34'],
      ['12/3', '12/3'],
      ['12/', '12'],
      ['1', '1'],
      ['', ''],
    ],
  ],
  [
    'partly deleted and typed again',
    [
      ['12/3', '12/3'],
      ['12/', '12'],
      ['123', '12/3'],
    ],
  ],
  [
    'corrected in the middle',
    [
      ['12/34', '12/34'],
      ['1/34', '1/34'],
      ['/34', '/34'],
      ['1/34', '1/34'],
      ['11/34', '11/34'],
      ['112/34', '11/34'],
    ],
  ],
  ['pasted', [['1234', '12/34']]],
  ['filled in by a phone', [['12/2034', '12/34']]],
  ['filled in with spaces', [['1 / 34', '01/34']]],
];

test.each(EXPIRY_DATE_CHANGES)('an expiry date gets the format MM/YY if it is %s', (_how, changes) => {
  // Each result is the previous text for the next change, as in the real field. That is why "12/"
  // can give different results: after "12/3" it is a deletion and becomes "12".
  let fieldText = '';
  for (const [text, shown] of changes) {
    fieldText = formatCardExpiry(text, fieldText);
    expect(fieldText).toBe(shown);
  }
});

/**
 * Base for the tests of errors, which override single fields. Its expiry date must lie in the
 * future, since the first of these tables uses the real clock. The number's last digit shows that
 * no checksum is verified.
 */
const VALID_CARD: CardFields = {
  cardNumber: '4111111111111112',
  cardHolderName: 'Asha Menon',
  expiryDate: '12/39',
  cardCvv: '123',
};
/**
 * Contains only the number, so a card that spreads it keeps the CVV "123", which is one digit
 * short for Amex.
 */
const AMEX = { cardNumber: '378282246310005' };
/**
 * Used both as a card with nothing filled in and as the expected result without errors, where each
 * message is empty.
 */
const EMPTY_CARD = { cardNumber: '', cardHolderName: '', expiryDate: '', cardCvv: '' };

// Each row gives the changed fields and the expected errors. Fields without an expected error must
// have an empty message, so an unexpected error in another field fails the test. The Amex number
// with 14 digits also gets a CVV error, because the network is already known from its first
// digits.
test.each<[string, Partial<CardFields>, Partial<CardFields>]>([
  ['a complete card has no errors', {}, {}],
  ['an Amex card with a CVV of four digits has no errors', { ...AMEX, cardCvv: '1234' }, {}],
  ['an Amex card needs a CVV of four digits', AMEX, { cardCvv: 'Enter a 4 digit cvv number' }],
  [
    'a number in which all digits are the same is invalid',
    { cardNumber: '4444' },
    { cardNumber: 'Enter valid card number' },
  ],
  [
    'a number in which all digits are the same is invalid even if its length is correct',
    { cardNumber: '4444444444444444' },
    { cardNumber: 'Enter valid card number' },
  ],
  [
    'a Visa card needs a number of 16 digits',
    { cardNumber: '411111111111111' },
    { cardNumber: 'Enter a 16 digit card number' },
  ],
  [
    'an Amex card needs a number of 15 digits',
    { cardNumber: '37828224631000' },
    { cardNumber: 'Enter a 15 digit card number', cardCvv: expect.any(String) },
  ],
  [
    'each empty field has an error',
    EMPTY_CARD,
    {
      cardNumber: 'Enter valid card number',
      cardHolderName: 'Enter the name on the card',
      expiryDate: 'Enter card expiry in MM/YY format',
      cardCvv: 'Enter a valid cvv number',
    },
  ],
])('%s', (_, changedFields, errors) =>
  expect(getFieldErrors({ ...VALID_CARD, ...changedFields })).toEqual({ ...EMPTY_CARD, ...errors }),
);

describe('the expiry date', () => {
  // `setSystemTime` needs fake timers. The real ones return after each test, so the fixed date
  // does not leak into others.
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  const INVALID_DATE = 'Enter a valid card expiry date';
  const WRONG_FORMAT = 'Enter card expiry in MM/YY format';
  // Year and month are compared as one number. "12/25" gives 2512, which equals the current month
  // on 31 December 2025 but is less than 2601 a second later. "13/27" has not expired at 2713, so
  // only the check of the month rejects it. Dates without two digits on each side get the message
  // about the format instead.
  test.each([
    ['is valid until the last second of the month', '2025-12-31T23:59:59', '12/25', ''],
    ['is invalid as soon as the next month begins', '2026-01-01T00:00:00', '12/25', INVALID_DATE],
    ['is valid in the current month', '2026-01-01T00:00:00', '01/26', ''],
    ['is invalid in the past', '2025-12-01T00:00:00', '11/25', INVALID_DATE],
    ['is valid in the next year', '2025-12-01T00:00:00', '01/26', ''],
    ['is invalid with the month 13', '2025-12-01T00:00:00', '13/27', INVALID_DATE],
    ['is invalid with the month 00', '2025-12-01T00:00:00', '00/27', INVALID_DATE],
    ['is invalid with the year 00', '2025-12-01T00:00:00', '12/00', INVALID_DATE],
    ['needs two digits for the month', '2025-12-01T00:00:00', '1/27', WRONG_FORMAT],
    ['needs two digits for the year', '2025-12-01T00:00:00', '12/2', WRONG_FORMAT],
  ])('%s', (_, now, expiryDate, error) => {
    // These times have no zone, so they are read as local time. The rule uses the local month too,
    // so the edges of a month hold wherever the tests run.
    jest.setSystemTime(new Date(now));
    expect(getFieldErrors({ ...VALID_CARD, expiryDate }).expiryDate).toBe(error);
  });
});
