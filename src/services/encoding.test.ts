/*
 * Checks the conversions of texts and records with small examples, mostly at their edges: missing
 * values, values of the wrong type, and characters with a special meaning in URLs. Each test calls
 * the functions directly and needs no app or sandbox.
 */
import {
  capitalizeFirstLetters,
  compareByField,
  convertObjectToBase64String,
  decodeUrlText,
  encodeFormFields,
  flattenToFormFields,
  getCategoriesFromProductUrl,
  getDiscountPercentage,
  isAppRedirectionUrl,
  isSessionBasedUrl,
  toKeyValueList,
  toUrlSafeBase64,
} from './encoding';

test('records are encoded as Base64 that is safe in a URL', () => {
  // In standard Base64, a "?" or ">" that ends a group of three bytes becomes "/" or "+", and both
  // occur here. The Hindi text would make `btoa` throw if it weren't converted to UTF-8 bytes
  // first.
  const record = { name: 'Zoë ???>>>', city: 'दिल्ली' };
  const text = convertObjectToBase64String(record);
  expect(text).toMatch(/^[\w-]+$/);
  expect(JSON.parse(Buffer.from(text, 'base64url').toString())).toEqual(record);
  expect(toUrlSafeBase64('a+b/c+d/==')).toBe('a-b_c-d_');
});

test.each([['text'], [7], [null], [['list']]])(
  '%j is not a record and is encoded as an empty text',
  (value) => {
    expect(convertObjectToBase64String(value)).toBe('');
    expect(encodeFormFields(value)).toBe('');
  },
);

test("encoded HTML is decoded, and a value that isn't a text becomes null", () => {
  expect(decodeUrlText('%3Cform%3E')).toBe('<form>');
  expect(decodeUrlText(7)).toBeNull();
});

const whole = { path: 'men/shoes/sport', segment: 'men', vertical: 'shoes', brick: 'sport' };
// The prefix "/in/en" is removed in any case, and only the next three parts count. That is why
// "/p/123" is dropped in the first two rows, and why missing parts become empty texts.
test.each([
  ['/in/en/men/shoes/sport/p/123', whole],
  ['IN/EN/men/shoes/sport/p/123', whole],
  ['men/shoes/sport', whole],
  ['/in/en/men', { path: 'men', segment: 'men', vertical: '', brick: '' }],
  [undefined, { path: '', segment: '', vertical: '', brick: '' }],
])('the categories of a product are read from the beginning of its path: %s', (url, categories) => {
  expect(getCategoriesFromProductUrl(url)).toEqual(categories);
});

test('payment methods are sorted by number or by text, with missing values first', () => {
  const sorted = (...priorities: (string | number | undefined)[]) =>
    priorities
      .map((priority) => ({ priority }))
      .sort((a, b) => compareByField(a, b, 'priority'))
      .map(({ priority }) => priority);
  // Compared as texts, 10 would come first. Numbers must therefore stay numbers.
  expect(sorted(10, 9, 2)).toEqual([2, 9, 10]);
  // Capital letters come before all small ones, because texts are compared by character code and
  // not by alphabet.
  expect(sorted('b', 'a', '', 'B')).toEqual(['', 'B', 'a', 'b']);
});

test('a record is converted to a list of keys and values', () => {
  expect(toKeyValueList({ b: 1, a: 2 })).toEqual([
    { key: 'b', value: 1 },
    { key: 'a', value: 2 },
  ]);
  expect(toKeyValueList(null)).toEqual([]);
});

test('capitalising changes only the first letter of each word', () => {
  // A word begins only at the start or after white space, so the "c" after the hyphen stays small.
  // Both spaces are kept.
  expect(capitalizeFirstLetters('renew  your cLUB-card')).toBe('Renew  Your CLUB-card');
});

test.each([
  ['/in/en/shoes/p/123', true, false],
  ['/in/en/my-account/order/77', false, true],
  ['/in/en/my-account', false, false],
  [undefined, false, false],
])(
  'for the link %s, isAppRedirectionUrl returns %s, and isSessionBasedUrl returns %s',
  (url, inApp, session) => {
    expect([isAppRedirectionUrl(url), isSessionBasedUrl(url)]).toEqual([inApp, session]);
  },
);

test('the name of a nested form field begins with the record that directly contains it', () => {
  const record = { 'a b': 'c&d', address: { city: 'Agra', geo: { lat: 0 } }, tags: ['x'] };
  // `geo.lat` lacks "address." because each level replaces the prefix instead of extending it. The
  // number 0 is kept, but a list has no form value and becomes empty.
  expect(encodeFormFields(record)).toBe('a%20b=c%26d&address.city=Agra&geo.lat=0&tags=');
  expect(flattenToFormFields(record)).toEqual({
    'a b': 'c&d',
    'address.city': 'Agra',
    'geo.lat': 0,
    tags: '',
  });
});

// The first row is (200 - 150) / 200 * 100 = 25, with one price given as text. A higher price
// gives 0 instead of -20, and a former price of 0 is caught before the division.
test.each([
  [200, '150', 25],
  [100, 120, 0],
  [0, 0, 0],
])('a price that changes from %s to %s has a discount of %s percent', (former, current, discount) => {
  expect(getDiscountPercentage(former, current)).toBe(discount);
});
