import { returnLine } from './returnLine';

const both = {
  isExchangeAllowed: true,
  exchangeEnabled: true,
  allowExchangeDay: '15',
  returnableProduct: true,
  allowReturnDay: '10',
};
const neither = { allowExchangeDay: '15', allowReturnDay: '10' };

test.each([
  ['before anybody has said', both, 'auralis', undefined, '15 days easy exchange & return', 'turn', ''],
  [
    'where nothing can be swapped',
    both,
    'auralis',
    false,
    '10 days easy returns',
    'replay',
    'Exchange not available for this pincode.',
  ],
  ['what never goes back', neither, 'auralis', true, 'Exchange & Return not available', 'close', ''],
  ['what never goes back, in the home shop', neither, 'nesterra', true, '', 'close', ''],
  [
    'what is only swapped',
    { ...both, returnableProduct: false },
    'pemmi',
    true,
    '15 days easy exchange only',
    'turn',
    '',
  ],
] as const)('%s', (_, product, concept, atPincode, text, icon, refusal) => {
  expect(returnLine(product, concept, atPincode)).toMatchObject({ text, icon, refusal });
});
