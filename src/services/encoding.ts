/** Converts texts and records to the forms that payments, lists and links need. */
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { isRecord } from './records';

/** Converts Base64 to the variant for URLs: without "+", "/" and "=". */
export const base64EncodeUrl = (base64: string) =>
  base64.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');

export const convertObjectToBase64String = (value: unknown) =>
  isRecord(value) ? base64EncodeUrl(btoa(String.fromCharCode(...utf8ToBytes(JSON.stringify(value))))) : '';

/** Decodes a text. Throws if it has an invalid escape, such as a single "%". */
export const decodeEncodedHtmlString = (value: unknown) =>
  typeof value === 'string' ? decodeURIComponent(value) : null;

export const convertObjectToArrayObjects = <Value>(record?: Readonly<Record<string, Value>> | null) =>
  isRecord(record) ? Object.entries<Value>(record).map(([key, value]) => ({ key, value })) : [];

/** Compares two records by one of their fields. Sorts in ascending order, with missing values first. */
export function sortByArrayObjectsPropWithAlphaNumericValue<Name extends string>(
  first: { readonly [name in Name]?: string | number },
  second: { readonly [name in Name]?: string | number },
  name: Name,
) {
  const [a, b] = [first[name] ?? '', second[name] ?? ''];
  if (a > b) return 1;
  return a < b ? -1 : 0;
}

export const textTransformCapitalize = (text: string) =>
  text.replace(/(^|\s)\w/g, (start) => start.toUpperCase());

/** Returns the categories with which a product's path begins: "/in/en/men/shoes/sport/p/123" has three. */
export function getCategoryInfoFromPDPUrl(url: unknown) {
  const path = typeof url === 'string' ? url.replace(/^\/?in\/en/i, '').replace(/^\//, '') : '';
  const categories = path.split('/').slice(0, 3);
  const [segment = '', vertical = '', brick = ''] = categories;
  return { path: categories.join('/'), segment, vertical, brick };
}

const createUrlCheck =
  (...fragments: string[]) =>
  (url = '') =>
    fragments.some((fragment) => url.includes(fragment));

/** Returns true for links that open a native page of the app. */
export const isAppRedirectionUrl = createUrlCheck('/p/', '/search', '/cart');

/** Returns true for pages that only a signed-in shopper can see. */
export const isSessionBasedUrl = createUrlCheck(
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

/** Returns true for all membership pages, also for those that open in the web view. */
export const isMembershipPage = createUrlCheck('/enroll/membership');

const isPrimitive = (value: unknown): value is string | number | boolean =>
  ['string', 'number', 'boolean'].includes(typeof value);

/** Returns a record's fields as pairs. A nested field gets the name of the record that contains it: `address.city`. */
const flattenFields = (record: unknown, prefix = ''): [name: string, value: string | number | boolean][] => {
  if (!isRecord(record)) return [];
  return Object.entries(record).flatMap(([name, value]) => {
    if (isRecord(value)) return flattenFields(value, `${name}.`);
    return [[prefix + name, isPrimitive(value) ? value : '']];
  });
};

export const convertObjectToFormData = (record: unknown, prefix?: string) =>
  flattenFields(record, prefix)
    .map((field) => field.map(encodeURIComponent).join('='))
    .join('&');

export const convertObjectToFormIterableObject = (record: unknown, prefix?: string) =>
  Object.fromEntries(flattenFields(record, prefix));

export function getProductDiscountInPercentage(formerPrice: number | string, currentPrice: number | string) {
  const former = Number(formerPrice);
  const current = Number(currentPrice);
  const isReduced = former && current && current <= former;
  return isReduced ? ((former - current) / former) * 100 : 0;
}
