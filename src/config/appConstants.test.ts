/*
 * Runs each cart error pattern twice on one text and expects the same answer both times, whatever
 * the case of the letters.
 */
import {
  CART_INFO_ERROR_MESSAGE_CART_NOT_FOUND_PATTERN,
  CART_INFO_ERROR_REASON_NOT_FOUND_PATTERN,
  CART_INFO_ERROR_TYPE_CART_ERROR_PATTERN,
} from './appConstants';

// The dot in the third pattern stands for one required character. "Cart not found." and "cart NOT
// found!" have one after "found", but "Cart not found" ends there and gives false.
test.each([
  [CART_INFO_ERROR_TYPE_CART_ERROR_PATTERN, 'CartError', true],
  [CART_INFO_ERROR_TYPE_CART_ERROR_PATTERN, 'a cartERROR of the services', true],
  [CART_INFO_ERROR_TYPE_CART_ERROR_PATTERN, 'InvalidTokenError', false],
  [CART_INFO_ERROR_REASON_NOT_FOUND_PATTERN, 'notFound', true],
  [CART_INFO_ERROR_REASON_NOT_FOUND_PATTERN, 'not found', false],
  [CART_INFO_ERROR_MESSAGE_CART_NOT_FOUND_PATTERN, 'Cart not found.', true],
  [CART_INFO_ERROR_MESSAGE_CART_NOT_FOUND_PATTERN, 'cart NOT found!', true],
  [CART_INFO_ERROR_MESSAGE_CART_NOT_FOUND_PATTERN, 'Cart not found', false],
])('the pattern %s matches the text "%s" at the first and the second use: %s', (pattern, text, expected) => {
  // With the flag "g", the second use would start after the first match.
  expect([pattern.test(text), pattern.test(text)]).toEqual([expected, expected]);
});
