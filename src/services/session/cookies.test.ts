/*
 * Checks how cookies become header text, and which stored keys are removed with the shopper.
 */
import { setStoredValues } from '../../../jest/app';
import { storedTexts } from '../../../jest/storage';
import { removeStoredShopper, stringifyCookie } from './cookies';

test.each([
  [undefined, ''],
  [{}, ''],
  [{ city: 'New Delhi', sign: 'a;b' }, 'city=New%20Delhi; sign=a%3Bb'],
])('the cookies %j become the header "%s"', (cookies, header) => {
  expect(stringifyCookie(cookies)).toBe(header);
});

test("a value that can't be encoded is left out, with all values after it", () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  // A lone surrogate makes `encodeURIComponent` throw. The `try` surrounds the whole loop, so
  // `good` is already collected, while `later` is never reached.
  expect(stringifyCookie({ good: '1', broken: '\ud800', later: '2' })).toBe('good=1');
  expect(log).toHaveBeenCalledTimes(1);
  log.mockRestore();
});

test("removeStoredShopper removes the shopper's data and keeps that of the phone", async () => {
  // The final check compares the full list of keys, so entries left from before would break it.
  storedTexts.clear();
  setStoredValues({
    _kvnub: 'cart',
    loggedIn_access_token: 'a',
    _kvnupin: '110001',
    _kvnmobile: '9',
    recentSearches: [],
  });
  await removeStoredShopper();
  expect([...storedTexts.keys()]).toEqual(['_kvnmobile', 'recentSearches']);
});
