/** Texts and records in the forms that payments, lists and links need. */
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { isRecord } from './records';

/** Base64 as an address may carry it. */
export const base64EncodeUrl = (base64: string) =>
  base64.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');

export const convertObjectToBase64String = (value: unknown) =>
  isRecord(value) ? base64EncodeUrl(btoa(String.fromCharCode(...utf8ToBytes(JSON.stringify(value))))) : '';

/** Throws at a malformed escape. */
export const decodeEncodedHtmlString = (value: unknown) =>
  typeof value === 'string' ? decodeURIComponent(value) : null;

export const convertObjectToArrayObjects = <Value>(record?: Readonly<Record<string, Value>> | null) =>
  isRecord(record) ? Object.entries<Value>(record).map(([key, value]) => ({ key, value })) : [];

/** Compares two records by one member, for an ascending sort. */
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

/** The categories that a product's address begins with. */
export function getCategoryInfoFromPDPUrl(url: unknown) {
  const path = typeof url === 'string' ? url.replace(/^\/?in\/en/i, '').replace(/^\//, '') : '';
  const categories = path.split('/').slice(0, 3);
  const [segment = '', vertical = '', brick = ''] = categories;
  return { path: categories.join('/'), segment, vertical, brick };
}

const holdsOneOf =
  (...fragments: string[]) =>
  (url = '') =>
    fragments.some((fragment) => url.includes(fragment));

/** Pages that the app shows itself. */
export const isAppRedirectionUrl = holdsOneOf('/p/', '/search', '/cart');

/** Pages that only a signed-in shopper sees. */
export const isSessionBasedUrl = holdsOneOf(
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

/** Also true for the membership pages that the web view shows. */
export const isMembershipPage = holdsOneOf('/enroll/membership');

const isPlain = (value: unknown): value is string | number | boolean =>
  ['string', 'number', 'boolean'].includes(typeof value);

/** The plain values of a record and of the records within, whose members carry their record's name in front. */
const fieldsOf = (record: unknown, prefix = ''): [name: string, value: string | number | boolean][] =>
  isRecord(record)
    ? Object.entries(record).flatMap(([name, value]) =>
        isRecord(value) ? fieldsOf(value, `${name}.`) : [[prefix + name, isPlain(value) ? value : '']],
      )
    : [];

export const convertObjectToFormData = (record: unknown, prefix?: string) =>
  fieldsOf(record, prefix)
    .map((field) => field.map(encodeURIComponent).join('='))
    .join('&');

export const convertObjectToFormIterableObject = (record: unknown, prefix?: string) =>
  Object.fromEntries(fieldsOf(record, prefix));

export function getProductDiscountInPercentage(formerPrice: number | string, currentPrice: number | string) {
  const [former, current] = [Number(formerPrice), Number(currentPrice)];
  return former && current && current <= former ? ((former - current) / former) * 100 : 0;
}
