/** Dialogs in which the shopper confirms a step of the payment. */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { MobileNumberConfirmation, PaymentMethodConfirmation } from '@/features/checkout/state/page';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { selectPaymentMethodAction } from '../../state/paymentMethods';

const Question = ({ text, children }: { text: string; children: ReactNode }) => (
  <View style={styles.question}>
    <Text style={styles.text}>{text}</Text>
    {children}
  </View>
);

interface Props<Data> {
  data: Data;
  closeModal: () => void;
}

export function ChangePaymentMethodDialog({ data, closeModal }: Props<PaymentMethodConfirmation>) {
  const dispatch = useDispatch();
  const changePaymentMethod = () => {
    dispatch(selectPaymentMethodAction(data.method));
    closeModal();
  };
  return (
    <Question text="Few steps left to complete the payment. Do you want to switch payment method?">
      <Button label="NO, CANCEL" onPress={closeModal} outlined />
      <Button label="YES, CONFIRM" onPress={changePaymentMethod} />
    </Question>
  );
}

export function ConfirmMobileNumberDialog({ data, closeModal }: Props<MobileNumberConfirmation>) {
  const confirm = () => {
    data.onClickOfPlaceOrder();
    closeModal();
  };
  return (
    <Question text="👇  Payment link will be sent to this mobile number.">
      <View>
        <Text style={styles.label}>Mobile Number</Text>
        <Text style={styles.number}>{data.mobileNumber}</Text>
      </View>
      <Button label="RESET" onPress={data.handleMobileNumberReset} outlined />
      <Button label="CONFIRM & SEND SMS" onPress={confirm} />
    </Question>
  );
}

const styles = createStyles(({ texts }) => ({
  question: { gap: 12 },
  text: { ...texts.body, marginBottom: 4 },
  label: texts.small,
  number: texts.strong,
}));

/** Names under which the web shop uses this code. */
export {
  ChangePaymentMethodDialog as ChangePayModeConfirmationContainer,
  ConfirmMobileNumberDialog as ConfirmMobileNumberContainer,
};
