import { remember } from '../../../jest/app';
import { stored } from '../../../jest/storage';
import { removeUserCookie, stringifyCookie } from './cookies';

test.each([
  [undefined, ''],
  [{}, ''],
  [{ city: 'New Delhi', sign: 'a;b' }, 'city=New%20Delhi; sign=a%3Bb'],
])('the header of %j', (cookies, header) => {
  expect(stringifyCookie(cookies)).toBe(header);
});

test('a value that cannot be encoded ends the header', () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  expect(stringifyCookie({ good: '1', broken: '\ud800', later: '2' })).toBe('good=1');
  expect(log).toHaveBeenCalledTimes(1);
  log.mockRestore();
});

test('forgetting the shopper leaves what belongs to the phone', async () => {
  stored.clear();
  remember({
    _kvnub: 'cart',
    loggedIn_access_token: 'a',
    _kvnupin: '110001',
    _kvnmobile: '9',
    recentSearches: [],
  });
  await removeUserCookie();
  expect([...stored.keys()]).toEqual(['_kvnmobile', 'recentSearches']);
});
