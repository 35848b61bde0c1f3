/** Form for a UPI ID. After the backend has verified the ID, the shopper confirms the payment in their UPI app. */
import { ActivityIndicator, Keyboard, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { removeScriptFromInput } from '@/services/formValidators';
import { isTemporaryFailure } from '@/services/http';
import { CheckoutEventType, getPaymentEventData } from '@/services/reports/checkoutEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import { useSubmit } from '@/services/useRequest';
import { createStyles, theme } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { FieldButton } from '@/ui/views/FieldButton';
import { TextField } from '@/ui/views/TextField';
import { updatePaymentDataWithUpiDataAction } from '../../state/paymentDetails';
import { getPaymentData } from '../../state/selectors';
import { validateVpa } from '../../state/upi';

const UPI_TEXT_FIELD_MAX_LENGTH = 56;

/** Removes spaces and everything but Latin letters, digits and punctuation. */
const formatUpiId = (text: string) =>
  removeScriptFromInput(text)
    .replace(/[^!-~]/g, '')
    .slice(0, UPI_TEXT_FIELD_MAX_LENGTH);

function reportVerification(isValid: boolean) {
  const outcome = isValid ? 'success' : 'failure';
  const data = { eventAction: `VPA ${outcome}`, eventLabel: outcome };
  void reportCheckoutEvent(getPaymentEventData({ eventType: CheckoutEventType.VERIFY_VPA_PROPS, data }));
}

export function UpiIdForm() {
  const dispatch = useDispatch();
  const paymentData = useSelector(getPaymentData);
  const { selectedUpiCode: upiId = '', enablePayNowButton: isVerified = false } = paymentData;
  const storeUpiId = (selectedUpiCode: string, options: { isVerified: boolean }) =>
    dispatch(updatePaymentDataWithUpiDataAction({ enablePayNowButton: options.isVerified, selectedUpiCode }));

  const { isSubmitting, fetched, data, error, send, clearResponse } = useSubmit(validateVpa, (response) => {
    const isValid = !!response.data.isVPAValid;
    if (isValid) storeUpiId(upiId, { isVerified: true });
    reportVerification(isValid);
  });
  const hasFailed = fetched && !data.isVPAValid;
  const errorMessage =
    error && isTemporaryFailure(error)
      ? SOMETHING_WENT_WRONG_TRY_LATER
      : 'Invalid UPI ID entered, please enter a valid ID';
  const changeUpiId = (text: string) => {
    clearResponse();
    storeUpiId(formatUpiId(text), { isVerified: false });
  };
  const verify = () => {
    Keyboard.dismiss();
    send({ selectedUpiCode: upiId });
    void reportCheckoutEvent(getPaymentEventData({ eventType: CheckoutEventType.VERIFY_VPA_CLICK }));
  };

  return (
    <View style={styles.form}>
      <TextField
        label="New UPI ID"
        placeholder="Enter your UPI ID"
        value={upiId}
        onChangeText={changeUpiId}
        autoCapitalize="none"
        autoCorrect={false}
        keyboardType="email-address"
        error={hasFailed && errorMessage}
      >
        {isSubmitting && <ActivityIndicator color={theme.palette.text.primary} />}
        {!isSubmitting && !!upiId && (
          <FieldButton
            icon={isVerified ? 'tick' : 'close'}
            label={isVerified ? 'Verified. Clear UPI ID' : 'Clear UPI ID'}
            onPress={() => changeUpiId('')}
          />
        )}
      </TextField>
      <Button label="Verify" onPress={verify} busy={isSubmitting} disabled={isVerified} outlined />
    </View>
  );
}

const styles = createStyles(() => ({
  form: { gap: 12, paddingBottom: 12 },
}));

/** Names under which the web shop uses this code. */
export { formatUpiId as formatUpiTextFieldValue, UpiIdForm as UpiOthersPaymentForm };
