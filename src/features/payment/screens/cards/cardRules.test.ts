import {
  type CardFields,
  type CardIssuer,
  getFieldErrors,
  getFormattedCardHolderName,
  getFormattedCardNumberFieldValue,
  getIssuerByNetwork,
  getIssuerByNumber,
  getNormalizedCardExpiryValue,
} from './cardRules';

test.each<[issuer: CardIssuer['cardIssuer'], digits: number, cvv: number, numbers: string[]]>([
  [
    'RuPay',
    16,
    3,
    [
      '3528',
      '3589',
      '5085',
      '6011',
      '8172',
      '8201',
      '65215',
      '65314',
      '606985',
      '607084',
      '607184',
      '608500',
    ],
  ],
  ['amex', 15, 4, ['3400', '3782']],
  ['visa', 16, 3, ['4000', '4111111111111111']],
  ['mastercard', 16, 3, ['5105', '5599']],
  [
    'unknown',
    16,
    3,
    ['', '378', '3527', '5084', '5600', '6069', '6521', '65315', '606984', '607085', '608501'],
  ],
])('%s cards have %i digits and a CVV of %i: %j', (cardIssuer, cardNumberLength, cardCvvLength, numbers) => {
  const found = numbers.map(getIssuerByNumber);
  expect(found).toEqual(
    numbers.map(() => expect.objectContaining({ cardIssuer, cardNumberLength, cardCvvLength })),
  );
});

test.each([
  ['MasterCard', 'mastercard'],
  ['RUPAY', 'RuPay'],
  ['AMEX_CREDIT', 'amex'],
  ['MAESTRO', 'unknown'],
  ['', 'unknown'],
])('a saved card of the network "%s" has the issuer %s', (network, cardIssuer) =>
  expect(getIssuerByNetwork(network)).toMatchObject({ cardIssuer }),
);

test.each([
  ['4111 1111 1111 1111', '4111111111111111'],
  ['4111-1111-1111-11119', '4111111111111111'],
  [' 3782 822463 10005\n', '378282246310005'],
  ['3782 822463 100059', '378282246310005'],
])('the card number "%s" is entered as %s', (pasted, cardNumber) =>
  expect(getFormattedCardNumberFieldValue(pasted)).toBe(cardNumber),
);

test.each([
  ['Asha  K. Menon 2', 'Asha K Menon '],
  ['A'.repeat(31), 'A'.repeat(30)],
])('the name "%s" is entered as "%s"', (typed, name) => expect(getFormattedCardHolderName(typed)).toBe(name));

/** Each pair contains the text after one more change, and the text that the field then shows. */
test.each<[how: string, changes: [text: string, shown: string][]]>([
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
])('the field formats an expiry date that is %s', (_how, changes) => {
  let fieldText = '';
  for (const [text, shown] of changes) {
    fieldText = getNormalizedCardExpiryValue(text, fieldText);
    expect(fieldText).toBe(shown);
  }
});

const VALID_CARD: CardFields = {
  cardNumber: '4111111111111112',
  cardHolderName: 'Asha Menon',
  expiryDate: '12/39',
  cardCvv: '123',
};
const AMEX = { cardNumber: '378282246310005' };
const EMPTY_CARD = { cardNumber: '', cardHolderName: '', expiryDate: '', cardCvv: '' };

test.each<[Partial<CardFields>, Partial<CardFields>]>([
  [{}, {}],
  [{ ...AMEX, cardCvv: '1234' }, {}],
  [AMEX, { cardCvv: 'Enter a 4 digit cvv number' }],
  [{ cardNumber: '4444' }, { cardNumber: 'Enter valid card number' }],
  [{ cardNumber: '4444444444444444' }, { cardNumber: 'Enter valid card number' }],
  [{ cardNumber: '411111111111111' }, { cardNumber: 'Enter a 16 digit card number' }],
  [
    { cardNumber: '37828224631000' },
    { cardNumber: 'Enter a 15 digit card number', cardCvv: expect.any(String) },
  ],
  [
    EMPTY_CARD,
    {
      cardNumber: 'Enter valid card number',
      cardHolderName: 'Enter the name on the card',
      expiryDate: 'Enter card expiry in MM/YY format',
      cardCvv: 'Enter a valid cvv number',
    },
  ],
])('a card with %j has the errors %j', (entered, error) =>
  expect(getFieldErrors({ ...VALID_CARD, ...entered })).toEqual({ ...EMPTY_CARD, ...error }),
);

describe('the expiry date', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  const INVALID_DATE = 'Enter a valid card expiry date';
  const WRONG_FORMAT = 'Enter card expiry in MM/YY format';
  test.each([
    ['2025-12-31T23:59:59', '12/25', ''],
    ['2026-01-01T00:00:00', '12/25', INVALID_DATE],
    ['2026-01-01T00:00:00', '01/26', ''],
    ['2025-12-01T00:00:00', '11/25', INVALID_DATE],
    ['2025-12-01T00:00:00', '01/26', ''],
    ['2025-12-01T00:00:00', '13/27', INVALID_DATE],
    ['2025-12-01T00:00:00', '00/27', INVALID_DATE],
    ['2025-12-01T00:00:00', '12/00', INVALID_DATE],
    ['2025-12-01T00:00:00', '1/27', WRONG_FORMAT],
    ['2025-12-01T00:00:00', '12/2', WRONG_FORMAT],
  ])('on %s, the expiry date %s gives the error "%s"', (now, expiryDate, error) => {
    jest.setSystemTime(new Date(now));
    expect(getFieldErrors({ ...VALID_CARD, expiryDate }).expiryDate).toBe(error);
  });
});
