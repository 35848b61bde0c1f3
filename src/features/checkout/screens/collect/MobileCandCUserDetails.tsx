import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { useStore } from 'react-redux';
import {
  mobileNumberOf,
  validateFullNameAllowOnlyAlpha,
  validateMobileNumber,
} from '@/services/formValidators';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { TextField } from '@/ui/views/TextField';
import {
  type CustomerData,
  enableContinueButtonForCandCuser,
  getClickAndCollectCustomerData,
  quickCheckoutClickAndCollectCustomerData,
} from '../../state/shipping';

type ContactField = 'customerName' | 'mobileNumber';
interface ContactForm {
  texts: Record<ContactField, string | undefined>;
  isLeft: Record<ContactField, boolean>;
}

function getFieldError(field: ContactField, text = '') {
  if (field === 'customerName') {
    if (!text) return 'Enter your full name';
    return validateFullNameAllowOnlyAlpha(text) && 'Please enter alphabets only';
  }
  if (!text) return 'Please enter your mobile number';
  return validateMobileNumber(text) && 'Please enter a valid 10-digit mobile number';
}

/** The order never hears of anything else, not even while it is typed. */
const isAcceptedInOrder = (field: ContactField, text: string) =>
  field === 'customerName' ? !/[^a-z ]/i.test(text) : !validateMobileNumber(text);

/** An empty field that nobody has typed in has no text, and says nothing. */
const createContactForm = ({ customerName, mobileNumber }: CustomerData): ContactForm => ({
  texts: { customerName: customerName || undefined, mobileNumber: mobileNumber || undefined },
  // What came filled in wrongly says so at once.
  isLeft: { customerName: !!customerName, mobileNumber: !!mobileNumber },
});

function useContactForm() {
  const { dispatch, getState } = useStore<RootState>();
  // Whatever else replaces the record closes this form first.
  const [{ texts, isLeft }, setForm] = useState(() =>
    createContactForm(getClickAndCollectCustomerData(getState())),
  );

  const isFormValid =
    !getFieldError('customerName', texts.customerName) && !getFieldError('mobileNumber', texts.mobileNumber);
  useEffect(() => {
    dispatch(enableContinueButtonForCandCuser(isFormValid));
  }, [dispatch, isFormValid]);

  return (field: ContactField) => {
    const text = texts[field];
    return {
      value: text ?? '',
      error: isLeft[field] && text !== undefined && getFieldError(field, text),
      onChangeText: (typed: string) => {
        const value = field === 'mobileNumber' ? mobileNumberOf(typed) : typed;
        setForm((form) => ({ ...form, texts: { ...form.texts, [field]: value } }));
        if (!isAcceptedInOrder(field, value)) return;
        const contact = { ...getClickAndCollectCustomerData(getState()), [field]: value };
        dispatch(quickCheckoutClickAndCollectCustomerData(contact));
      },
      onBlur: () => setForm((form) => ({ ...form, isLeft: { ...form.isLeft, [field]: true } })),
    };
  };
}

/** Who comes for the order. */
export function MobileCandCUserDetails() {
  const contact = useContactForm();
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
            {...contact('customerName')}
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
            {...contact('mobileNumber')}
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
