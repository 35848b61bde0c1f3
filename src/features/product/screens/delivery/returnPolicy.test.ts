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
    '15 days easy exchange & return',
    'turn',
    '',
  ],
  [
    'only returns for a pincode without exchanges',
    both,
    'auralis',
    false,
    '10 days easy returns',
    'replay',
    'Exchange not available for this pincode.',
  ],
  [
    'that neither is available for a product that excludes both',
    neither,
    'auralis',
    true,
    'Exchange & Return not available',
    'close',
    '',
  ],
  ['nothing in Nesterra for a product that excludes both', neither, 'nesterra', true, '', 'close', ''],
  [
    'only exchange for a product that excludes returns',
    { ...both, returnableProduct: false },
    'pemmi',
    true,
    '15 days easy exchange only',
    'turn',
    '',
  ],
] as const)('the return policy shows %s', (_, product, concept, atPincode, text, icon, warning) => {
  expect(getReturnPolicy(product, concept, atPincode)).toMatchObject({ text, icon, warning });
});
