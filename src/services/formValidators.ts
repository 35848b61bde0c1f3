/**
 * A validator gives nothing for a good value and a key for a bad one, which the form turns into its message. Forms
 * chain them with `||`. An empty value is good unless it is required.
 */
type Value = string | null | undefined;
type FormValues = Readonly<Record<string, unknown>>;

const unless = (holds: (value: string) => boolean, key: string) => (value: Value) =>
  value && !holds(value) ? key : undefined;
const unlessMatching = (pattern: RegExp, key: string) => unless((value) => pattern.test(value), key);

export const required = (value: unknown) => (value ? undefined : 'required');

export const maxLength = (most: number) => unless(({ length }) => length <= most, 'maxLength');
export const minLength = (least: number) => unless(({ length }) => length >= least, 'minLength');
export const minLength5 = minLength(5);
export const minLength6 = minLength(6);
export const max70Characters = unless((value) => value.trim().length <= 70, 'failMax70Characters');

export const validateText = unlessMatching(/\S/, 'invalidText');
export const validateName = unlessMatching(/^[a-z\s'-]+$/i, 'invalidAlphabet');
export const validateFullName1 = unlessMatching(/^ *[a-z][a-z ]*$/i, 'invalidFullName');
export const validateFullNameAllowOnlyAlpha = unlessMatching(/^[a-z][a-z ]*$/i, 'invalidAlphabet');
export const validateEmail = unlessMatching(/^[\w.%+-]+@[a-z\d.-]+\.[a-z]{2,4}$/i, 'email');
export const validateMobileNumber = unlessMatching(/^[6-9]\d{9}$/, 'invalidMobileNumber');
export const validatePincode = unlessMatching(/^\d{6}$/, 'invalidPincode');
export const validateAccountNumber = unlessMatching(/^\d{9,24}$/, 'invalidAccountNumber');
export const validateIFSCCode = unlessMatching(/^[a-z]{4}0[a-z\d]{6}$/i, 'invalidIFSCCode');

const TWO_WORDS = /^([a-z'_-]+ +[a-z'_-]+|[\u0600-\u06ff\u0750-\u077f]+ +[\u0600-\u06ff\u0750-\u077f]+)$/i;
const WORDS = /^([a-z\s]+|[\u0600-\u06ff\u0750-\u077f\s]+)$/i;

/** Two words, in Latin or in Arabic script. */
export function validateFullName(value: Value) {
  if (!value || TWO_WORDS.test(value)) return undefined;
  return WORDS.test(value) ? 'invalid' : 'invalidAlphabet';
}

const DATE = /^(0[1-9]|[12]\d|3[01])\/(0[1-9]|1[0-2])\/\d{4}$/;

/** Day, month and year. An empty value comes back as an empty text. */
export const validateBirthday = (value: Value) =>
  value ? unlessMatching(DATE, 'invalidBirthday')(value) : '';

export const matchAccountNumber = (value: Value, { accountNumber }: FormValues) =>
  value && accountNumber && value !== accountNumber ? 'mismatch' : undefined;

const SECOND_PERSON = ['relationFirstName', 'relationLastName', 'relationType', 'relationDateOfBirth'];

/** Whoever names a second person in part must do so in full. */
export const secondPersonRequired = (value: unknown, values: FormValues) =>
  SECOND_PERSON.some((field) => values[field]) ? required(value) : undefined;

const without = (pattern: RegExp) => (value: Value) => value?.replace(pattern, '') ?? '';

export const getOnlyNumbersFromFieldValue = without(/\D/g);
export const getOnlyNumbersWithDecimalPointFromValue = without(/[^\d.]/g);
export const normalizeName = without(/[^a-z]/gi);

/** Without leading zeros. */
export const normalizePhone = (value: Value) => value?.replace(/\D/g, '').replace(/^0+/, '');

/**
 * For a field of ten digits: a number may come with its dialling code, written in any way. While one is typed by hand,
 * its first ten digits look like a whole number. So the eleventh stands, and is refused; with the twelfth the code goes.
 */
export function mobileNumberOf(typed: Value) {
  const digits = (normalizePhone(typed) ?? '').replace(/^91(?=\d{10}$)/, '');
  return digits.slice(0, digits.startsWith('91') ? 11 : 10);
}

/** Keyboards bend quotes and apostrophes. */
export const straightQuotes = (typed: string) => typed.replace(/[‘’]/g, "'").replace(/[“”]/g, '"');

/** Keyboards leave a blank behind each word that they suggest. */
export const nameOf = (typed: Value) => straightQuotes(typed ?? '').trim();

/** For a field that takes letters and blanks alone. A name in another script leaves it empty. */
export function plainNameOf(name: Value) {
  const plain = (name ?? '').replace(/[\s.'’-]+/g, ' ').trim();
  return validateFullNameAllowOnlyAlpha(plain) ? '' : plain;
}

const withoutScript = without(/<script\b[^>]*>[\s\S]*?<\/script>|<script\b[^>]*>|<\/script>|=/gi);

/** Removing one piece may join others to new markup, so this goes on until none is left. */
export function removeScriptFromInput(value: Value): string {
  const cleaned = withoutScript(value);
  return cleaned === (value ?? '') ? cleaned : removeScriptFromInput(cleaned);
}
