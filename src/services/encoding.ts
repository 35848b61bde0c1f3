/** Converts texts and records to other formats, such as Base64 or form data, and checks links. */
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { isRecord } from './records';

/** Converts Base64 to its variant for URLs, which doesn't contain "+", "/" and "=". */
export const toUrlSafeBase64 = (base64: string) =>
  base64.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');

export const convertObjectToBase64String = (value: unknown) =>
  isRecord(value) ? toUrlSafeBase64(btoa(String.fromCharCode(...utf8ToBytes(JSON.stringify(value))))) : '';

/** Decodes a text from a URL. Throws if it can't be decoded, for example because of a single "%". */
export const decodeUrlText = (value: unknown) =>
  typeof value === 'string' ? decodeURIComponent(value) : null;

export const toKeyValueList = <Value>(record?: Readonly<Record<string, Value>> | null) =>
  isRecord(record) ? Object.entries<Value>(record).map(([key, value]) => ({ key, value })) : [];

/** Compares two records by one of their fields, for `sort`. The order is ascending, with missing values first. */
export function compareByField<Name extends string>(
  first: { readonly [name in Name]?: string | number },
  second: { readonly [name in Name]?: string | number },
  name: Name,
) {
  const firstValue = first[name] ?? '';
  const secondValue = second[name] ?? '';
  if (firstValue > secondValue) return 1;
  return firstValue < secondValue ? -1 : 0;
}

export const capitalizeFirstLetters = (text: string) =>
  text.replace(/(^|\s)\w/g, (start) => start.toUpperCase());

/** Returns the categories in a product's path. For "/in/en/men/shoes/sport/p/123", these are men, shoes and sport. */
export function getCategoriesFromProductUrl(url: unknown) {
  const path = typeof url === 'string' ? url.replace(/^\/?in\/en/i, '').replace(/^\//, '') : '';
  const categories = path.split('/').slice(0, 3);
  const [segment = '', vertical = '', brick = ''] = categories;
  return { path: categories.join('/'), segment, vertical, brick };
}

/** Creates a function that returns true if a URL contains one of the texts. */
const createUrlMatcher =
  (...urlParts: string[]) =>
  (url = '') =>
    urlParts.some((part) => url.includes(part));

/** Returns true for links that open a screen of the app instead of the web shop. */
export const isAppRedirectionUrl = createUrlMatcher('/p/', '/search', '/cart');

/** Returns true for pages that only a signed-in shopper can see. */
export const isSessionBasedUrl = createUrlMatcher(
  '/my-account/profile',
  '/my-account/orders',
  '/my-account/order/',
  '/my-account/address-book',
  '/my-account/payment-details',
  '/my-account/my-credit',
  '/my-account/wishlist',
  '/my-account/getSubscriptions',
  '/my-account/getReviews',
  '/my-account/clickAndCollect',
  '/my-account/loyalty',
  '/webviewreviews',
);

/** Returns true for all membership pages, including those that the app shows in a web view. */
export const isMembershipPage = createUrlMatcher('/enroll/membership');

const isPrimitive = (value: unknown): value is string | number | boolean =>
  ['string', 'number', 'boolean'].includes(typeof value);

/**
 * Returns the fields of a record and of its nested records as pairs. The name of a nested field begins only with the
 * name of the record that directly contains it: `geo.lat`, not `address.geo.lat`. The web shop uses the same names.
 */
const flattenFields = (
  record: unknown,
  parentPrefix = '',
): [name: string, value: string | number | boolean][] => {
  if (!isRecord(record)) return [];
  return Object.entries(record).flatMap(([name, value]) => {
    if (isRecord(value)) return flattenFields(value, `${name}.`);
    return [[parentPrefix + name, isPrimitive(value) ? value : '']];
  });
};

export const encodeFormFields = (record: unknown, prefix?: string) =>
  flattenFields(record, prefix)
    .map((field) => field.map(encodeURIComponent).join('='))
    .join('&');

export const flattenToFormFields = (record: unknown, prefix?: string) =>
  Object.fromEntries(flattenFields(record, prefix));

export function getDiscountPercentage(formerPrice: number | string, currentPrice: number | string) {
  const former = Number(formerPrice);
  const current = Number(currentPrice);
  const isReduced = former && current && current <= former;
  return isReduced ? ((former - current) / former) * 100 : 0;
}

/** Names under which the web shop uses this code. */
export {
  capitalizeFirstLetters as textTransformCapitalize,
  compareByField as sortByArrayObjectsPropWithAlphaNumericValue,
  decodeUrlText as decodeEncodedHtmlString,
  encodeFormFields as convertObjectToFormData,
  flattenToFormFields as convertObjectToFormIterableObject,
  getCategoriesFromProductUrl as getCategoryInfoFromPDPUrl,
  getDiscountPercentage as getProductDiscountInPercentage,
  toKeyValueList as convertObjectToArrayObjects,
  toUrlSafeBase64 as base64EncodeUrl,
};
