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
])('the pattern %s matches the text "%s" at the first and the second use: %s', (pattern, text, expected) => {
  // With the flag "g", the second use would start after the first match.
  expect([pattern.test(text), pattern.test(text)]).toEqual([expected, expected]);
});
