/**
 * Validators and filters for form fields. A validator returns undefined for a valid value, otherwise the key of the
 * error message that the form shows. Forms combine validators with `||`. Except for `required`, they accept an empty
 * value.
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
export const validateFullName1 = createPatternValidator(/^ *[a-z][a-z ]*$/i, 'invalidFullName');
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

/** Accepts a date such as 31/12/1999. Returns an empty text, not undefined, for an empty value. */
export const validateBirthday = (value: Value) =>
  value ? createPatternValidator(DATE_PATTERN, 'invalidBirthday')(value) : '';

export const matchAccountNumber = (value: Value, { accountNumber }: FormValues) =>
  value && accountNumber && value !== accountNumber ? 'mismatch' : undefined;

const SECOND_PERSON_FIELDS = ['relationFirstName', 'relationLastName', 'relationType', 'relationDateOfBirth'];

/** Makes all fields of the second person required as soon as one of them is filled in. */
export const secondPersonRequired = (value: unknown, values: FormValues) =>
  SECOND_PERSON_FIELDS.some((field) => values[field]) ? required(value) : undefined;

const createPatternRemover = (pattern: RegExp) => (value: Value) => value?.replace(pattern, '') ?? '';

export const getOnlyNumbersFromFieldValue = createPatternRemover(/\D/g);
export const getOnlyNumbersWithDecimalPointFromValue = createPatternRemover(/[^\d.]/g);
export const normalizeName = createPatternRemover(/[^a-z]/gi);

/** Removes everything but digits, and also leading zeros. */
export const normalizePhone = (value: Value) => value?.replace(/\D/g, '').replace(/^0+/, '');

/**
 * Returns the digits of a typed or pasted mobile number, without its dialling code, "+91" or "0".
 *
 * If the shopper types the code by hand, the first ten digits look like a complete number, such as 9198765432. So an
 * eleventh digit is kept, which makes the number invalid. With the twelfth, "91" is certainly the code and is removed.
 */
export function parseMobileNumber(typedText: Value) {
  const digits = (normalizePhone(typedText) ?? '').replace(/^91(?=\d{10}$)/, '');
  const mayHaveCode = digits.startsWith('91');
  return digits.slice(0, mayHaveCode ? 11 : 10);
}

/** Replaces curly quotation marks, which some keyboards insert, by straight ones. */
export const straightenQuotes = (typedText: string) => typedText.replace(/[‘’]/g, "'").replace(/[“”]/g, '"');

/** Cleans a typed name. Keyboards add a space after each word that they suggest, and curly quotation marks. */
export const cleanName = (typedText: Value) => straightenQuotes(typedText ?? '').trim();

/**
 * Converts a name for a field that only accepts Latin letters and spaces. Returns an empty text for a name with other
 * letters.
 */
export function toPlainName(name: Value) {
  const plainName = (name ?? '').replace(/[\s.'’-]+/g, ' ').trim();
  return validateFullNameAllowOnlyAlpha(plainName) ? '' : plainName;
}

const removeScriptTags = createPatternRemover(
  /<script\b[^>]*>[\s\S]*?<\/script>|<script\b[^>]*>|<\/script>|=/gi,
);

/** Removes script tags and "=". Repeats this until nothing changes, because a removal can leave a new tag behind. */
export function removeScriptFromInput(value: Value): string {
  const cleaned = removeScriptTags(value);
  return cleaned === (value ?? '') ? cleaned : removeScriptFromInput(cleaned);
}
