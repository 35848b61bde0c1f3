import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useStore } from 'react-redux';
import {
  cleanTypedMobileNumber,
  validateFullNameAllowOnlyAlpha,
  validateMobileNumber,
} from '@/services/formValidators';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { TextField } from '@/ui/views/TextField';
import {
  type CustomerData,
  getClickAndCollectCustomerData,
  setClickAndCollectCustomer,
  setCollectionContactValid,
} from '../../state/shipping';

type ContactField = 'customerName' | 'mobileNumber';
interface ContactForm {
  /** The typed texts. A field in which the shopper hasn't typed yet is undefined instead of empty. */
  texts: Record<ContactField, string | undefined>;
  /** Whether the shopper has been in the field and left it. Before that, the field shows no error. */
  isTouched: Record<ContactField, boolean>;
}

const isInvalidNumber = (text: string) => !!validateMobileNumber(text);

/** Returns the error message for a field, or false if its text is valid. */
function getFieldError(field: ContactField, text = '') {
  if (field === 'customerName') {
    if (!text) return 'Enter your full name';
    const hasOtherCharacters = !!validateFullNameAllowOnlyAlpha(text);
    return hasOtherCharacters && 'Please enter alphabets only';
  }
  if (!text) return 'Please enter your mobile number';
  return isInvalidNumber(text) && 'Please enter a valid 10-digit mobile number';
}

/**
 * Checks whether a typed text may be stored for the order. A name may be stored while the shopper is typing it, because
 * a part of a name is valid, too. Part of a phone number isn't, so the last valid number stays stored until then.
 */
const mayBeStored = (field: ContactField, text: string) =>
  field === 'customerName' ? /^[a-z ]*$/i.test(text) : !isInvalidNumber(text);

const createContactForm = ({ customerName, mobileNumber }: CustomerData): ContactForm => ({
  texts: { customerName: customerName || undefined, mobileNumber: mobileNumber || undefined },
  // Treat fields that the backend has filled in as touched, so that an invalid value shows its error immediately.
  isTouched: { customerName: !!customerName, mobileNumber: !!mobileNumber },
});

/** Holds the typed texts of the form, and stores the valid ones for the order. */
function useContactForm() {
  const { dispatch, getState } = useStore<RootState>();
  // Read the stored contact only once, because only this form changes it while the form is open.
  const [{ texts, isTouched }, setForm] = useState(() =>
    createContactForm(getClickAndCollectCustomerData(getState())),
  );

  const isFormValid =
    !getFieldError('customerName', texts.customerName) && !getFieldError('mobileNumber', texts.mobileNumber);
  useEffect(() => {
    dispatch(setCollectionContactValid(isFormValid));
  }, [dispatch, isFormValid]);

  const changeText = (field: ContactField, typed: string) => {
    const text = field === 'mobileNumber' ? cleanTypedMobileNumber(typed) : typed;
    setForm((form) => ({ ...form, texts: { ...form.texts, [field]: text } }));
    if (!mayBeStored(field, text)) return;
    const contact = { ...getClickAndCollectCustomerData(getState()), [field]: text };
    dispatch(setClickAndCollectCustomer(contact));
  };
  const markAsTouched = (field: ContactField) =>
    setForm((form) => ({ ...form, isTouched: { ...form.isTouched, [field]: true } }));

  const getFieldProps = (field: ContactField) => {
    const text = texts[field];
    // Don't show an error for a field that the shopper has only tapped.
    const wasEverFilled = text !== undefined;
    const canShowError = isTouched[field] && wasEverFilled;
    return {
      value: text ?? '',
      error: canShowError && getFieldError(field, text),
      onChangeText: (typed: string) => changeText(field, typed),
      onBlur: () => markAsTouched(field),
    };
  };
  return { getFieldProps };
}

/** Form for the name and phone number of the person who collects the order. */
export function CollectionContactForm() {
  const { getFieldProps } = useContactForm();
  return (
    <View testID="shipping_click_collect_user_details_container" style={styles.contact}>
      <Text
        testID="shipping_click_collect_user_details_title"
        style={styles.title}
        accessibilityRole="header"
      >
        Add your contact details
      </Text>
      <View testID="shipping_click_collect_user_details_form" style={styles.contact}>
        <View testID="shipping_click_collect_user_name_container">
          <TextField
            {...getFieldProps('customerName')}
            label="Full Name"
            placeholder="Enter your name"
            maxLength={35}
            autoComplete="off"
            autoCapitalize="words"
            returnKeyType="done"
            testID="shipping_click_collect_user_name_input"
            labelTestID="shipping_click_collect_user_name_label"
          />
        </View>
        <View testID="shipping_click_collect_user_mobile_container">
          <TextField
            {...getFieldProps('mobileNumber')}
            label="Mobile Number"
            placeholder="Enter mobile number"
            prefix="+91"
            inputMode="numeric"
            autoComplete="off"
            returnKeyType="done"
            testID="shipping_click_collect_user_mobile_input"
            labelTestID="shipping_click_collect_user_mobile_label"
          />
        </View>
      </View>
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  contact: { gap: 16 },
  title: texts.title,
}));

/** Names under which the web shop uses this code. */
export { CollectionContactForm as MobileCandCUserDetails };
