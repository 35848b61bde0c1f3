import {
  findProductQuantity,
  findSizeMeasurements,
  flattenCartEntries,
  getCancelReturnCharges,
  getCouponsFromResponse,
  getExchangeReturnPolicyText,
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
  ['with an unknown policy', '7 days easy exchange & return', undefined, undefined, 'auralis'],
  ['that can only be exchanged', '7 days easy exchange only', true, false, 'auralis'],
  ['that can only be returned', '15 days easy returns', false, true, 'auralis'],
  ["that can't be exchanged or returned", 'Exchange & Return not available', false, false, 'auralis'],
  ["of Nesterra that can't be exchanged or returned", '', false, false, 'nesterra'],
])('the policy text for a product %s is "%s"', (_, text, isExchangeAllowedFlag, isReturnable, concept) => {
  const days = { exchangeWindow: 7, returnWindow: '15' };
  expect(getExchangeReturnPolicyText({ isExchangeAllowedFlag, isReturnable, concept, ...days })).toBe(text);
  expect(getExchangeReturnPolicyText({ isExchangeAllowedFlag, isReturnable, concept })).not.toMatch(/days/);
});

const createRule = (key: string, value: number) => ({ key, value: { value } });
test.each([
  ['unknown without rules', undefined, undefined],
  ['unknown for an empty list of rules', [], undefined],
  ['due if a rule has an amount', [createRule('OPEN_BOX_CHARGES', 50)], { applyCancelReturnCharges: true }],
  [
    'not due if a later rule with the same key has the amount 0',
    [createRule('OPEN_BOX_CHARGES', 50), createRule('OPEN_BOX_CHARGES', 0)],
    { applyCancelReturnCharges: false },
  ],
  ['not due for rules about something else', [createRule('OTHER', 50)], { applyCancelReturnCharges: false }],
])('cancellation charges are %s', (_, actions, charges) => {
  expect(getCancelReturnCharges(actions)).toEqual(charges);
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
  ['a product', 2, 'a'],
  ['an entry without a quantity', 1, 'set'],
  ["a product that isn't in the cart", 0, 'z'],
])('the quantity of %s is %i', (_, quantity, code) => {
  expect(findProductQuantity(entries, code)).toBe(quantity);
});

test.each([
  ['found by the name of the size', 'M', 'Chest 96 cm'],
  ['not found if upper and lower case differ', 'm', ''],
  ['not found for a blank name', ' ', ''],
  ['not found without a name', undefined, ''],
])('measurements are %s', (_, size, text) => {
  expect(
    findSizeMeasurements(size, [
      { key: 'M', value: 'Chest 96 cm' },
      { key: ' ', value: 'x' },
    ]),
  ).toBe(text);
});
