import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { toRecordList } from '@/services/records';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import type { PaymentDetails } from '../../state/paymentDetails';
import { getPaymentFraudDetails } from '../../state/selectors';

const ID = 'PAYMENT_PAGE_FRAUDMESSAGE';
const HANDLING_CHARGES = [
  'APPLY_CIR_CON_CHARGES',
  'APPLY_NDR_CON_CHARGES',
  'OPEN_BOX_CHARGES',
  'APPLY_CANCELLATION_CON_CHARGES',
];

function hasHandlingCharges(fraudProfile: PaymentDetails['fraudProfile']) {
  const ruleActions = toRecordList(fraudProfile?.ruleActions);
  const amounts = new Map(ruleActions.map(({ key, value }) => [key, value?.value ?? 0]));
  return HANDLING_CHARGES.some((charge) => (amounts.get(charge) ?? 0) > 0);
}

/**
 * Warns shoppers who often return or refuse their orders that handling charges apply. The backend's fraud check decides
 * which shoppers these are.
 */
export function HandlingFeeNotice() {
  if (!hasHandlingCharges(useSelector(getPaymentFraudDetails))) return null;
  if (BUILD_CONCEPT === 'auralis') {
    return (
      <View testID={`${ID}_CONTAINER`} style={styles.box}>
        <Text testID={`${ID}_MESSAGE`} style={styles.text}>
          Please note that a nominal <Text style={styles.strong}>return handling fee</Text> shall be
          applicable on all returns
        </Text>
      </View>
    );
  }
  return (
    <View testID={`${ID}_CONTAINER`} style={styles.box}>
      <Icon name="info" size={20} color={theme.palette.text.primary} />
      <View style={styles.lines}>
        <Text testID={`${ID}_HEADING`} style={styles.text}>
          Please note that you may be levied
        </Text>
        <Text testID={`${ID}_MESSAGE`} style={styles.text}>
          • Return/cancellation handling charges (Only{' '}
          <Text style={styles.strong}>if you try to return/cancel this order</Text>)
        </Text>
        <Text testID={`${ID}_NDR_MESSAGE`} style={styles.text}>
          • Non-deliverable order charges (Only <Text style={styles.strong}>if you reject the delivery</Text>)
        </Text>
      </View>
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  box: {
    flexDirection: 'row',
    gap: 8,
    padding: 12,
    borderRadius: 8,
    backgroundColor: palette.common.paleTwo,
  },
  lines: { flex: 1, gap: 4 },
  text: { ...texts.body, flexShrink: 1 },
  strong: texts.strong,
}));
