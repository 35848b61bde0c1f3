import { useEffect } from 'react';
import { Text } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import { CheckoutEventType, getPaymentEventData } from '@/services/reports/checkoutEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { updatePaymentDataWithUpiDataAction } from '../../state/paymentDetails';
import { getPaymentData } from '../../state/selectors';
import { fetchUpiIntentAppsRequest } from '../../state/upi';
import { getAvailableUPIOptionsSelector } from '../../state/upiApps';
import { PaymentOptions } from './PaymentOptions';
import { UpiIdForm } from './UpiIdForm';

const ID = 'PAYMENT_PAGE_UPI';

export function UPIPaymentContainer() {
  const dispatch = useDispatch();
  const isInStore = useIsInStore();
  const options = useSelector((state: RootState) => getAvailableUPIOptionsSelector(state, isInStore));
  const { fetched, error } = useSelector(
    ({ fetchUpiIntentAppsReducer }: RootState) => fetchUpiIntentAppsReducer,
  );
  const { selectedPaymentCode } = useSelector(getPaymentData);
  useEffect(() => {
    dispatch(fetchUpiIntentAppsRequest());
  }, [dispatch]);

  const isLoading = !fetched && !error;
  if (!options.length && !isLoading)
    return <Text style={styles.error}>No UPI app found on your device.</Text>;
  const selectOption = (key: string) => {
    // The last option has no app. The shopper types their UPI ID there.
    const app = options.find((option) => option.key === key)?.app;
    dispatch(
      updatePaymentDataWithUpiDataAction({
        enablePayNowButton: !!app,
        selectedUpiCode: '',
        selectedPaymentCode: key,
        isIntentFlow: !!app,
        isCollectFlow: !app,
        selectedIntentApp: app,
      }),
    );
    const eventLabel = app ? `UPI Intent, ${key}` : 'UPI Collect';
    void reportCheckoutEvent(
      getPaymentEventData({ eventType: CheckoutEventType.UPI_OPTION_SELECTION, data: { eventLabel } }),
    );
  };
  return (
    <>
      <PaymentOptions
        title="Select the UPI app"
        options={isLoading ? [] : options}
        selected={selectedPaymentCode}
        onSelect={selectOption}
        icon="mobile"
        form={selectedPaymentCode === 'Others' && <UpiIdForm />}
        testIDs={{
          panel: `${ID}_SECTION_CONTAINER`,
          title: `${ID}_SECTION_HEADER_TITLE`,
          list: `${ID}_PAYMENT_OPTIONS`,
        }}
      />
      {isLoading && <Text style={styles.text}>Loading UPI apps...</Text>}
    </>
  );
}

const styles = createStyles(({ texts }) => ({
  error: texts.error,
  text: texts.secondary,
}));
