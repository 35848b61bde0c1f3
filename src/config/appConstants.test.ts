import {
  CART_INFO_ERROR_MESSAGE_CART_NOT_FOUND_PATTERN as message,
  CART_INFO_ERROR_REASON_NOT_FOUND_PATTERN as reason,
  CART_INFO_ERROR_TYPE_CART_ERROR_PATTERN as type,
} from './appConstants';

test.each([
  [type, 'CartError', true],
  [type, 'a cartERROR of the services', true],
  [type, 'InvalidTokenError', false],
  [reason, 'notFound', true],
  [reason, 'not found', false],
  [message, 'Cart not found.', true],
  [message, 'cart NOT found!', true],
  [message, 'Cart not found', false],
])('the error pattern %s matches "%s": %s, also when it is used a second time', (pattern, text, expected) => {
  // With the flag "g", a pattern would continue behind its last match.
  expect([pattern.test(text), pattern.test(text)]).toEqual([expected, expected]);
});
