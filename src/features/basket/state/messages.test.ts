import { getVoucherErrorMessage } from './messages';

test.each([
  [
    'a known reason, the message says "select" instead of "enter"',
    'voucher.cannot.be.redeemed',
    'This voucher can not be redeemed, please select a different voucher',
  ],
  [
    'an unknown reason, the message contains the reason itself',
    'KVNVoucherRestrictionFailureError',
    'KVNVoucherRestrictionFailureError',
  ],
])('if a promo code is rejected for %s', (_, reason, message) => {
  expect(getVoucherErrorMessage(reason, 'PROMO_VOUCHER')).toBe(message);
});
