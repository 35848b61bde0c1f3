/** Checks the address that a shopper types, and converts it for the backend. */
import { DIALLING_CODE } from '@/features/auth/state/mobileLogin';
import {
  validateFullNameAllowOnlyAlpha,
  validateMobileNumber,
  validatePincode,
} from '@/services/formValidators';
import type { NewAddressPayload, PincodeServiceabilityResponse } from '../../state/addresses';

export const EMPTY_ADDRESS = {
  fullName: '',
  mobileNumber: '',
  postalCode: '',
  line1: '',
  line2: '',
  landmark: '',
  addressType: '' as NewAddressPayload['addressType'],
  isDefault: false,
};
export type NewAddress = typeof EMPTY_ADDRESS;

interface FieldRule {
  /** Error message for an empty field. */
  missing: string;
  /** Error message for an invalid value. */
  invalid?: string;
  /** Returns the name of an error if the value is invalid, otherwise undefined. */
  validate?: (value: string) => string | undefined;
}
const FIELD_RULES = {
  fullName: {
    missing: 'Please enter your full name',
    invalid: 'Please enter a valid name',
    validate: validateFullNameAllowOnlyAlpha,
  },
  mobileNumber: {
    missing: 'Please enter mobile number',
    invalid: 'Please enter a valid mobile number',
    validate: validateMobileNumber,
  },
  postalCode: {
    missing: 'Please enter your pincode',
    invalid: 'Please enter a valid pincode',
    validate: (pincode) => validatePincode(pincode) ?? (Number(pincode) ? undefined : 'invalidPincode'),
  },
  line1: { missing: 'Please enter valid building name' },
  line2: { missing: 'Please enter valid street name or number' },
} satisfies Partial<Record<keyof NewAddress, FieldRule>>;

export type RequiredField = keyof typeof FIELD_RULES;
export const REQUIRED_FIELDS = Object.keys(FIELD_RULES) as RequiredField[];

/** Returns the error message for a field, or undefined if its value is valid. */
export function getFieldError(field: RequiredField, value: string): string | undefined {
  const { missing, invalid, validate }: FieldRule = FIELD_RULES[field];
  if (!value.trim()) return missing;
  return validate?.(value) ? invalid : undefined;
}

/** Splits a full name. The first word is the first name, and all others are the last name. */
export function splitFullName(fullName: string) {
  const [firstName = '', ...others] = fullName.split(' ');
  return others.length > 0 ? { firstName, lastName: others.join(' ') } : { firstName };
}

/** Converts "NEW DELHI" to "New Delhi", because the backend sends the names of cities in capitals. */
export const capitalizeWords = (text = '') =>
  text.toLowerCase().replace(/(^| )[^ ]/g, (start) => start.toUpperCase());

/** Combines the typed address with the city and state that belong to its pincode. */
export function toNewAddressPayload(
  typed: NewAddress,
  { city, state = {} }: PincodeServiceabilityResponse,
): NewAddressPayload {
  const { name, countryIso = '', isocode = '', isocodeShort = '' } = state;
  return {
    // Remove the space that phone keyboards add after each suggested word.
    ...splitFullName(typed.fullName.trim()),
    cellphone: DIALLING_CODE + typed.mobileNumber,
    postalCode: typed.postalCode,
    town: capitalizeWords(city),
    region: capitalizeWords(name),
    line1: typed.line1.trim(),
    line2: typed.line2.trim(),
    landmark: typed.landmark.trim(),
    addressType: typed.addressType,
    defaultAddress: typed.isDefault,
    countryIso,
    isocode,
    isocodeShort,
  };
}

/** Names under which the web shop uses this code. */
export {
  capitalizeWords as capitalizeFirstLetter,
  getFieldError as validateField,
  splitFullName as fullNametoFirstandLastNameObj,
};
