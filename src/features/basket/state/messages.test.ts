import { getVoucherErrorMessage } from './messages';

test.each([
  ['voucher.cannot.be.redeemed', 'This voucher can not be redeemed, please select a different voucher'],
  ['KVNVoucherRestrictionFailureError', 'KVNVoucherRestrictionFailureError'],
])('a promo code that is rejected with the reason %s shows the message "%s"', (reason, message) => {
  expect(getVoucherErrorMessage(reason, 'PROMO_VOUCHER')).toBe(message);
});
