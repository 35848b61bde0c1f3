import { getVoucherErrorMessage } from './messages';

test.each([
  [
    'with a known reason shows the message for a promo code',
    'voucher.cannot.be.redeemed',
    'This voucher can not be redeemed, please select a different voucher',
  ],
  [
    'with an unknown reason shows the reason itself',
    'KVNVoucherRestrictionFailureError',
    'KVNVoucherRestrictionFailureError',
  ],
])('a promo code that is rejected %s', (_, reason, message) => {
  expect(getVoucherErrorMessage(reason, 'PROMO_VOUCHER')).toBe(message);
});
