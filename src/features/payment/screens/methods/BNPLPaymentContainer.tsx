import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getCustomerMobileNumber } from '@/features/checkout/state/shipping';
import { BNPL_ELIGIBILITY_FAILURE_MESSAGE } from '@/features/checkout/state/texts';
import { toList } from '@/services/records';
import { reportBnplEvent } from '@/services/reports/checkoutEventData';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { Button } from '@/ui/views/Button';
import { TextField } from '@/ui/views/TextField';
import { updatePaymentDataWithBnplDataAction } from '../../state/paymentDetails';
import { getPayLaterEligibility } from '../../state/paymentMethods';
import {
  getBnplMerchantsSelector,
  getFullBnplEligibilityDataSelector,
  getPaymentData,
  isPayNowDisabled,
} from '../../state/selectors';
import { createOrderAction } from '../../state/transactionRequest';
import { PaymentOptions } from './PaymentOptions';
import { TermsAndConditions } from './TermsAndConditions';

const ID = 'PAYMENT_PAGE_BNPL';

/**
 * Form for the selected pay-later company. If the shopper's account there isn't linked yet, the first payment links it.
 */
function BnplPaymentForm() {
  const dispatch = useDispatch();
  const { isLinked, linkAndPay, isEligible, eligibilityFailureReason } = useSelector(getPaymentData);
  const isDisabled = useSelector(isPayNowDisabled);
  return (
    <View style={styles.form}>
      <TextField
        label="Mobile number"
        value={useSelector(getCustomerMobileNumber)}
        readOnly
        testID="bnplMobileNumberInput"
      />
      <Text style={styles.small}>
        {isLinked
          ? 'Your account is linked to this mobile number'
          : 'Your account will be linked to this mobile number'}
      </Text>
      {!isEligible && !!eligibilityFailureReason && (
        <Text style={styles.error}>{eligibilityFailureReason}</Text>
      )}
      {linkAndPay && !isLinked && (
        <>
          <Button
            label="LINK & PAY"
            onPress={() => dispatch(createOrderAction())}
            disabled={isDisabled}
            testID="placeOrderButton"
          />
          <TermsAndConditions />
        </>
      )}
    </View>
  );
}

export function BNPLPaymentContainer() {
  const dispatch = useDispatch();
  const eligibility = useSelector(getFullBnplEligibilityDataSelector) ?? {};
  const merchants = toList(useSelector(getBnplMerchantsSelector));
  const payLaterMobileNumber = useSelector(getCustomerMobileNumber);
  const { payLaterType } = useSelector(getPaymentData);
  if (eligibility.error) {
    const reason = eligibility.eligibilityFailureReason || BNPL_ELIGIBILITY_FAILURE_MESSAGE;
    return <Text style={styles.error}>{reason}</Text>;
  }

  const selectMerchant = (code: string) => {
    const merchantData = {
      payLaterType: code,
      payLaterMobileNumber,
      ...getPayLaterEligibility(eligibility, code),
    };
    dispatch(updatePaymentDataWithBnplDataAction(merchantData));
    void reportBnplEvent({ data: { event: `bnpl_${code}_selected`, eventAction: `${code} selected` } });
  };
  const renderNote = (code: string) => {
    const { isLinked, linkAndPay } = getPayLaterEligibility(eligibility, code);
    if (isLinked) {
      return (
        <Text testID={`${ID}_PAYMENT_OPTION_STATUS_TEXT_${code}`} style={styles.linked}>
          1 click pay
        </Text>
      );
    }
    return (
      linkAndPay &&
      code !== payLaterType && (
        <Text testID={`${ID}_PAYMENT_OPTION_LINK_PAY_BUTTON_${code}`} style={styles.toLink}>
          Link & Pay
        </Text>
      )
    );
  };
  return (
    <PaymentOptions
      title="Select the pay later app"
      options={merchants}
      selected={payLaterType}
      onSelect={selectMerchant}
      icon="clock"
      renderNote={renderNote}
      form={<BnplPaymentForm />}
      testIDs={{
        panel: `${ID}_SECTION_CONTAINER`,
        title: `${ID}_SECTION_HEADER_TITLE`,
        list: `${ID}_PAYMENT_OPTIONS_CONTAINER`,
        row: `${ID}_PAYMENT_OPTION_CONTAINER`,
        name: `${ID}_PAYMENT_OPTION_NAME`,
        radio: `${ID}_PAYMENT_OPTION_RADIO`,
      }}
    />
  );
}

const styles = createStyles(({ texts }) => ({
  form: { gap: 12, paddingBottom: 12 },
  small: texts.small,
  error: texts.error,
  linked: { ...texts.strong, color: statusColors.good },
  toLink: { ...texts.strong, textDecorationLine: 'underline' },
}));
