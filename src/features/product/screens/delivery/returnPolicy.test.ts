import { getReturnPolicy } from './returnPolicy';

const both = {
  isExchangeAllowed: true,
  exchangeEnabled: true,
  allowExchangeDay: '15',
  returnableProduct: true,
  allowReturnDay: '10',
};
const neither = { allowExchangeDay: '15', allowReturnDay: '10' };

test.each([
  [
    'exchange and return before the pincode is checked',
    both,
    'auralis',
    undefined,
    { text: '15 days easy exchange & return', icon: 'turn', warning: '' },
  ],
  [
    'only returns for a pincode without exchanges',
    both,
    'auralis',
    false,
    {
      text: '10 days easy returns',
      icon: 'replay',
      warning: 'Exchange not available for this pincode.',
    },
  ],
  [
    'that neither is possible if the product excludes both',
    neither,
    'auralis',
    true,
    { text: 'Exchange & Return not available', icon: 'close', warning: '' },
  ],
  [
    'nothing in Nesterra if the product excludes both',
    neither,
    'nesterra',
    true,
    { text: '', icon: 'close', warning: '' },
  ],
  [
    'only exchange if the product excludes returns',
    { ...both, returnableProduct: false },
    'pemmi',
    true,
    { text: '15 days easy exchange only', icon: 'turn', warning: '' },
  ],
] as const)('the return policy shows %s', (_, product, concept, canExchangeAtPincode, expected) => {
  expect(getReturnPolicy(product, concept, canExchangeAtPincode)).toMatchObject(expected);
});
