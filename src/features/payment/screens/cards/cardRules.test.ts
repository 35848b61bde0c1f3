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
])('%s: %i digits and a CVV of %i for %j', (cardIssuer, cardNumberLength, cardCvvLength, numbers) => {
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
])('the services call it "%s": %s', (network, cardIssuer) =>
  expect(getIssuerByNetwork(network)).toMatchObject({ cardIssuer }),
);

test.each([
  ['4111 1111 1111 1111', '4111111111111111'],
  ['4111-1111-1111-11119', '4111111111111111'],
  [' 3782 822463 10005\n', '378282246310005'],
  ['3782 822463 100059', '378282246310005'],
])('the number "%s" counts as %s', (pasted, cardNumber) =>
  expect(getFormattedCardNumberFieldValue(pasted)).toBe(cardNumber),
);

test.each([
  ['Asha  K. Menon 2', 'Asha K Menon '],
  ['A'.repeat(31), 'A'.repeat(30)],
])('the name "%s" becomes "%s"', (typed, name) => expect(getFormattedCardHolderName(typed)).toBe(name));

/** Each text is what the field holds after one more change, the next what it shows then. */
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
    'typed without a nought',
    [
      ['1', '1'],
      ['1/', '01/'],
      ['01/3', '01/3'],
    ],
  ],
  [
    'taken back',
    [
      ['12/34', '12/34'],
      ['12/3', '12/3'],
      ['12/', '12'],
      ['1', '1'],
      ['', ''],
    ],
  ],
  [
    'gone on with',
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
  ['filled in', [['12/2034', '12/34']]],
  ['filled in with blanks', [['1 / 34', '01/34']]],
])('an expiry date that is %s', (_how, changes) => {
  let last = '';
  for (const [text, shown] of changes) {
    last = getNormalizedCardExpiryValue(text, last);
    expect(last).toBe(shown);
  }
});

const GOOD: CardFields = {
  cardNumber: '4111111111111112',
  cardHolderName: 'Asha Menon',
  expiryDate: '12/39',
  cardCvv: '123',
};
const AMEX = { cardNumber: '378282246310005' };
const NOTHING = { cardNumber: '', cardHolderName: '', expiryDate: '', cardCvv: '' };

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
    NOTHING,
    {
      cardNumber: 'Enter valid card number',
      cardHolderName: 'Enter the name on the card',
      expiryDate: 'Enter card expiry in MM/YY format',
      cardCvv: 'Enter a valid cvv number',
    },
  ],
])('%j: %j', (entered, problems) =>
  expect(getFieldErrors({ ...GOOD, ...entered })).toEqual({ ...NOTHING, ...problems }),
);

describe('the expiry date', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  const PAST = 'Enter a valid card expiry date';
  const IN_WORDS = 'Enter card expiry in MM/YY format';
  test.each([
    ['2025-12-31T23:59:59', '12/25', ''],
    ['2026-01-01T00:00:00', '12/25', PAST],
    ['2026-01-01T00:00:00', '01/26', ''],
    ['2025-12-01T00:00:00', '11/25', PAST],
    ['2025-12-01T00:00:00', '01/26', ''],
    ['2025-12-01T00:00:00', '13/27', PAST],
    ['2025-12-01T00:00:00', '00/27', PAST],
    ['2025-12-01T00:00:00', '12/00', PAST],
    ['2025-12-01T00:00:00', '1/27', IN_WORDS],
    ['2025-12-01T00:00:00', '12/2', IN_WORDS],
  ])('at %s, %s: "%s"', (now, expiryDate, problem) => {
    jest.setSystemTime(new Date(now));
    expect(getFieldErrors({ ...GOOD, expiryDate }).expiryDate).toBe(problem);
  });
});
