/*
 * Checks the form validators and the functions that clean typed text, using tables of examples.
 * Validators are compared by the error key that they return, and cleaners by the resulting text.
 * Validators that also need other fields of the form have their own test.
 */
import * as form from './formValidators';

type Validator = (value: string) => string | undefined;

/**
 * `validateFullName` has two rows because it returns two keys: "Asha" has valid letters but only
 * one word, whereas "Asha R2" contains a digit. The row for `validateBirthday` has no empty value,
 * because that validator returns an empty text for it instead of undefined. Lengths are tested at
 * their limits, such as 8 and 25 digits for account numbers of 9 to 24.
 */
const rules: [key: string, Validator, valid: string[], invalid: string[]][] = [
  ['required', form.required, [' '], ['']],
  ['maxLength', form.maxLength(3), ['', 'abc'], ['abc ']],
  ['minLength', form.minLength5, ['', '12345'], ['1234']],
  ['failMax70Characters', form.max70Characters, [` ${'x'.repeat(70)} `], ['x'.repeat(71)]],
  ['invalidText', form.validateText, ['', ' x'], ['  ']],
  ['invalidAlphabet', form.validateName, ['', "Anne-Marie O'Neil"], ['R2', 'Zoë']],
  ['invalid', form.validateFullName, ['', 'Asha  Rao', 'محمد علي'], ['Asha', 'Asha Devi Rao', 'محمد']],
  ['invalidAlphabet', form.validateFullName, ["Asha O'Neil"], ['Asha R2']],
  ['invalidFullName', form.validateUntrimmedLatinName, ['', ' Asha Rao'], ['  ', 'Asha-Rao']],
  ['invalidAlphabet', form.validateFullNameAllowOnlyAlpha, ['', 'Asha Rao '], [' Asha', 'A1']],
  ['email', form.validateEmail, ['', 'a.b+c@shop.example.in', 'A@B.info'], ['a@b', 'a@b.museum', 'a@b.in ']],
  ['invalidMobileNumber', form.validateMobileNumber, ['', '6000000000'], ['5000000000', '60000000000']],
  ['invalidPincode', form.validatePincode, ['', '110001'], ['11000', '11000a', '110001\n']],
  ['invalidAccountNumber', form.validateAccountNumber, ['1'.repeat(9)], ['1'.repeat(8), '1'.repeat(25)]],
  ['invalidIFSCCode', form.validateIFSCCode, ['', 'hdfc0A1b2C3'], ['HDFC1000000', 'HDF00000000']],
  ['invalidBirthday', form.validateBirthday, ['31/12/1999'], ['1/12/1999', '32/12/1999', '12/31/1999']],
];
test.each(rules)(
  'a validator returns "%s" for invalid values, and undefined for valid ones',
  (key, validate, valid, invalid) => {
    // `map` passes the index as a second argument, so this table only suits validators that take
    // nothing but the value.
    expect(valid.map(validate)).toEqual(valid.map(() => undefined));
    expect(invalid.map(validate)).toEqual(invalid.map(() => key));
  },
);

test('some validators compare a field with other fields of the form', () => {
  expect(form.validateAccountNumberMatch('123456789', { accountNumber: '123456780' })).toBe('mismatch');
  // Without a first account number there is nothing to compare, so the repeated one is accepted.
  expect(form.validateAccountNumberMatch('123456789', {})).toBeUndefined();
  expect(form.validateSecondPersonField('', { relationType: 'sister' })).toBe('required');
  // `firstName` isn't one of the second person's fields, so filling it in doesn't make them
  // required.
  expect(form.validateSecondPersonField('', { firstName: 'Asha' })).toBeUndefined();
});

const cleaners = {
  getOnlyNumbersFromFieldValue: form.getOnlyNumbersFromFieldValue,
  getOnlyNumbersWithDecimalPointFromValue: form.getOnlyNumbersWithDecimalPointFromValue,
  normalizePhone: form.normalizePhone,
  cleanTypedMobileNumber: form.cleanTypedMobileNumber,
  cleanTypedName: form.cleanTypedName,
  getNameIfLatin: form.getNameIfLatin,
  normalizeName: form.normalizeName,
  removeScriptFromInput: form.removeScriptFromInput,
};
// With 12 digits, "91" is removed as the country code. With 11 digits, a number that begins with
// "91" stays as typed, and any other is cut to ten. In "a<scr=ipt>b", removing "=" creates a
// script tag, which only the next pass removes. "<scripts>" stays because its name is longer than
// "script".
test.each<[name: keyof typeof cleaners, value: string | undefined, cleaned: string]>([
  ['getOnlyNumbersFromFieldValue', '1,250.50', '125050'],
  ['getOnlyNumbersWithDecimalPointFromValue', '₹1,250.50', '1250.50'],
  ['normalizePhone', '0 98765-43210', '9876543210'],
  ['cleanTypedMobileNumber', '+91 98765-43210', '9876543210'],
  ['cleanTypedMobileNumber', '91987654321', '91987654321'],
  ['cleanTypedMobileNumber', '98765432101', '9876543210'],
  ['cleanTypedName', ' D’Souza ', "D'Souza"],
  ['getNameIfLatin', 'Anne-Marie St. D’Souza ', 'Anne Marie St D Souza'],
  ['getNameIfLatin', 'मीरा Rao', ''],
  ['normalizeName', "O'Neil 2", 'ONeil'],
  ['removeScriptFromInput', 'SAVE=10', 'SAVE10'],
  ['removeScriptFromInput', 'a<SCRIPT src=x>\nalert(1)</Script>b</script>c<scripts>', 'abc<scripts>'],
  ['removeScriptFromInput', 'a<scr=ipt>b', 'ab'],
  ['removeScriptFromInput', undefined, ''],
])('%s converts the typed text %j to %j', (name, value, cleaned) => {
  expect(cleaners[name](value)).toBe(cleaned);
});
