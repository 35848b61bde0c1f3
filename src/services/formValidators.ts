/**
 * Validates and cleans the values of form fields. A validator returns undefined for a valid value, and the key of an
 * error message for an invalid one. Forms combine validators with `||`. All validators except `required` accept an
 * empty value.
 */
type Value = string | null | undefined;
type FormValues = Readonly<Record<string, unknown>>;

const createValidator = (isValid: (value: string) => boolean, errorKey: string) => (value: Value) =>
  value && !isValid(value) ? errorKey : undefined;
const createPatternValidator = (pattern: RegExp, errorKey: string) =>
  createValidator((value) => pattern.test(value), errorKey);

export const required = (value: unknown) => (value ? undefined : 'required');

export const maxLength = (limit: number) => createValidator(({ length }) => length <= limit, 'maxLength');
export const minLength = (limit: number) => createValidator(({ length }) => length >= limit, 'minLength');
export const minLength5 = minLength(5);
export const minLength6 = minLength(6);
export const max70Characters = createValidator((value) => value.trim().length <= 70, 'failMax70Characters');

export const validateText = createPatternValidator(/\S/, 'invalidText');
export const validateName = createPatternValidator(/^[a-z\s'-]+$/i, 'invalidAlphabet');
export const validateUntrimmedLatinName = createPatternValidator(/^ *[a-z][a-z ]*$/i, 'invalidFullName');
export const validateFullNameAllowOnlyAlpha = createPatternValidator(/^[a-z][a-z ]*$/i, 'invalidAlphabet');
export const validateEmail = createPatternValidator(/^[\w.%+-]+@[a-z\d.-]+\.[a-z]{2,4}$/i, 'email');
export const validateMobileNumber = createPatternValidator(/^[6-9]\d{9}$/, 'invalidMobileNumber');
export const validatePincode = createPatternValidator(/^\d{6}$/, 'invalidPincode');
export const validateAccountNumber = createPatternValidator(/^\d{9,24}$/, 'invalidAccountNumber');
export const validateIFSCCode = createPatternValidator(/^[a-z]{4}0[a-z\d]{6}$/i, 'invalidIFSCCode');

const TWO_WORDS_PATTERN =
  /^([a-z'_-]+ +[a-z'_-]+|[\u0600-\u06ff\u0750-\u077f]+ +[\u0600-\u06ff\u0750-\u077f]+)$/i;
const WORDS_PATTERN = /^([a-z\s]+|[\u0600-\u06ff\u0750-\u077f\s]+)$/i;

/** Accepts a first and a last name, in Latin or in Arabic script. */
export function validateFullName(value: Value) {
  if (!value || TWO_WORDS_PATTERN.test(value)) return undefined;
  return WORDS_PATTERN.test(value) ? 'invalid' : 'invalidAlphabet';
}

const DATE_PATTERN = /^(0[1-9]|[12]\d|3[01])\/(0[1-9]|1[0-2])\/\d{4}$/;

/** Accepts a date such as 31/12/1999. Unlike other validators, returns an empty text for an empty value. */
export const validateBirthday = (value: Value) =>
  value ? createPatternValidator(DATE_PATTERN, 'invalidBirthday')(value) : '';

export const validateAccountNumberMatch = (value: Value, { accountNumber }: FormValues) =>
  value && accountNumber && value !== accountNumber ? 'mismatch' : undefined;

const SECOND_PERSON_FIELDS = ['relationFirstName', 'relationLastName', 'relationType', 'relationDateOfBirth'];

/** Requires a value if at least one field of the second person is filled in. */
export const validateSecondPersonField = (value: unknown, values: FormValues) =>
  SECOND_PERSON_FIELDS.some((field) => values[field]) ? required(value) : undefined;

const createPatternRemover = (pattern: RegExp) => (value: Value) => value?.replace(pattern, '') ?? '';

export const getOnlyNumbersFromFieldValue = createPatternRemover(/\D/g);
export const getOnlyNumbersWithDecimalPointFromValue = createPatternRemover(/[^\d.]/g);
export const normalizeName = createPatternRemover(/[^a-z]/gi);

/** Removes everything except digits, and then all zeros at the beginning. */
export const normalizePhone = (value: Value) => value?.replace(/\D/g, '').replace(/^0+/, '');

/**
 * Returns the ten digits of a typed or pasted mobile number, without "+91" or "0" at the beginning.
 *
 * A number that begins with "91" is only complete after ten or, with the country code, after twelve digits. While the
 * shopper is typing, an eleventh digit is kept, which makes the number invalid. With the twelfth digit, "91" must be
 * the country code and is removed.
 */
export function cleanTypedMobileNumber(typedText: Value) {
  const digits = normalizePhone(typedText) ?? '';
  const hasCountryCode = /^91\d{10}$/.test(digits);
  if (hasCountryCode) return digits.slice(2);
  // A complete number with its country code has 12 digits, and has been returned above. With 11, one is still missing.
  const maxUnfinishedDigits = 11;
  const mayBeginWithCountryCode = digits.startsWith('91');
  return digits.slice(0, mayBeginWithCountryCode ? maxUnfinishedDigits : 10);
}

/** Replaces curly quotation marks with straight ones. Some keyboards insert curly ones. */
export const straightenQuotes = (typedText: string) => typedText.replace(/[‘’]/g, "'").replace(/[“”]/g, '"');

/** Removes what keyboards add to a typed name: curly quotation marks, and a space after each suggested word. */
export const cleanTypedName = (typedText: Value) => straightenQuotes(typedText ?? '').trim();

/**
 * Returns a name without its punctuation, or an empty text if the name contains anything but Latin letters. Doesn't
 * convert other scripts.
 */
export function getNameIfLatin(name: Value) {
  const lettersAndSpaces = (name ?? '').replace(/[\s.'’-]+/g, ' ').trim();
  const hasOtherLetters = !!validateFullNameAllowOnlyAlpha(lettersAndSpaces);
  return hasOtherLetters ? '' : lettersAndSpaces;
}

const removeScriptTags = createPatternRemover(
  /<script\b[^>]*>[\s\S]*?<\/script>|<script\b[^>]*>|<\/script>|=/gi,
);

/** Removes script tags and "=". Repeats this until nothing changes, because the remaining text may form a new tag. */
export function removeScriptFromInput(value: Value): string {
  const cleaned = removeScriptTags(value);
  return cleaned === (value ?? '') ? cleaned : removeScriptFromInput(cleaned);
}

/** Names under which the web shop uses this code. */
export {
  validateAccountNumberMatch as matchAccountNumber,
  validateSecondPersonField as secondPersonRequired,
  validateUntrimmedLatinName as validateFullName1,
};
