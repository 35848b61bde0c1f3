import {
  brandSizeInfoRetrive,
  findProductQuantity,
  flattenCartEntries,
  getCouponsFromResponse,
  getExchangeReturnPolicyText,
  getFormattedFraudUserDetails,
} from './commerceRecords';

test('each discount of a promotion becomes a coupon', () => {
  const potentialDiscount = [
    { discount: 100, discountCode: 'A', message: 'Off', threshold: 0 },
    { discountCode: 'B' },
  ];
  const coupons = getCouponsFromResponse([{ promotion: { potentialDiscount, endDate: '31 May' } }, {}, null]);
  const shared = { endDate: '31 May', browseUrl: '' };
  expect(coupons).toEqual([
    { discount: 100, discountCode: 'A', message: 'Off', threshold: '', ...shared },
    { discount: '', discountCode: 'B', message: '', threshold: '', ...shared },
  ]);
});

test.each([
  [undefined, undefined, 'auralis', '7 days easy exchange & return'],
  [true, false, 'auralis', '7 days easy exchange only'],
  [false, true, 'auralis', '15 days easy returns'],
  [false, false, 'auralis', 'Exchange & Return not available'],
  [false, false, 'nesterra', ''],
])(
  'with exchange allowed %s and returnable %s, the policy text in %s is "%s"',
  (isExchangeAllowedFlag, isReturnable, concept, text) => {
    const days = { exchangeWindow: 7, returnWindow: '15' };
    expect(getExchangeReturnPolicyText({ isExchangeAllowedFlag, isReturnable, concept, ...days })).toBe(text);
    expect(getExchangeReturnPolicyText({ isExchangeAllowedFlag, isReturnable, concept })).not.toMatch(/days/);
  },
);

const createRule = (key: string, value: number) => ({ key, value: { value } });
test.each([
  [undefined, undefined],
  [[], undefined],
  [[createRule('OPEN_BOX_CHARGES', 50)], { applyCancelReturnCharges: true }],
  [
    [createRule('OPEN_BOX_CHARGES', 50), createRule('OPEN_BOX_CHARGES', 0)],
    { applyCancelReturnCharges: false },
  ],
  [[createRule('OTHER', 50)], { applyCancelReturnCharges: false }],
])('the rules %j lead to the cancellation charges %j', (actions, charges) => {
  expect(getFormattedFraudUserDetails(actions)).toEqual(charges);
});

interface Entry {
  productCode?: string;
  quantity?: number;
  isCombo?: boolean;
  entries?: Entry[];
}
const entries: Entry[] = [
  { productCode: 'a', quantity: 2 },
  {
    productCode: 'set',
    isCombo: true,
    entries: [{ productCode: 'b' }, { isCombo: true, entries: [{ productCode: 'c' }] }],
  },
  { productCode: 'empty set', isCombo: true },
];

test('combos in the cart are replaced by their products', () => {
  expect(flattenCartEntries(entries)).toEqual([
    { productCode: 'a', quantity: 2 },
    { productCode: 'b' },
    { productCode: 'c' },
  ]);
});

test.each([
  ['a', 2],
  ['set', 1],
  ['z', 0],
])('the quantity of %s in the cart is %i', (code, quantity) => {
  expect(findProductQuantity(entries, code)).toBe(quantity);
});

test.each([
  ['M', 'Chest 96 cm'],
  ['m', ''],
  [' ', ''],
  [undefined, ''],
])('the measurements of size %j are %j', (size, text) => {
  expect(
    brandSizeInfoRetrive(size, [
      { key: 'M', value: 'Chest 96 cm' },
      { key: ' ', value: 'x' },
    ]),
  ).toBe(text);
});
