import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { CheckboxIcon } from '@/ui/views/CheckboxIcon';
import { updatePaymentDataWithCodPaymentModeDataAction } from '../../state/paymentDetails';
import { getCodConfirmationConfig, getCodPaymentCostSelector, getPaymentData } from '../../state/selectors';

const ID = 'PAYMENT_PAGE_COD';

/**
 * Checkbox with which the shopper confirms that somebody will be at home. Shops can require it if many deliveries fail.
 */
function ConfirmAtHomeCheckbox({ label, note }: { label: string; note: string }) {
  const dispatch = useDispatch();
  // PAY NOW is enabled as long as the checkbox is ticked.
  const { enablePayNowButton: isTicked = false } = useSelector(getPaymentData);
  const toggle = () =>
    dispatch(updatePaymentDataWithCodPaymentModeDataAction({ enablePayNowButton: !isTicked }));
  return (
    <View testID={`${ID}_USER_CONFIRM_CONTAINER`}>
      <Pressable
        testID={`${ID}_USER_CONFIRM_CHECKBOX`}
        style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
        onPress={toggle}
        accessibilityRole="checkbox"
        aria-checked={isTicked}
      >
        <CheckboxIcon isChecked={isTicked} />
        <Text testID={`${ID}_USER_CONFIRM_LABEL`} style={styles.label}>
          {label}
        </Text>
      </Pressable>
      {!!note && (
        <Text testID={`${ID}_USER_CONFIRM_NOTE`} style={styles.note}>
          {note}
        </Text>
      )}
    </View>
  );
}

export function CashOnDeliveryPaymentContainer() {
  const cost = useSelector(getCodPaymentCostSelector);
  const {
    showConfirmCheckbox = false,
    confirmCheckboxLabel = '',
    confirmNoteContent = '',
  } = useSelector(getCodConfirmationConfig) ?? {};
  return (
    <View testID={`${ID}_SECTION_CONTAINER`} style={styles.panel}>
      <View>
        <Text testID={`${ID}_SECTION_HEADER_TITLE`} style={styles.title}>
          Cash on delivery (Cash / card / UPI)
        </Text>
        <Text testID={`${ID}_SECTION_HEADER_SUBTITLE`} style={styles.text}>
          Pay at the time of delivery by cash or scan QR and pay through UPI.
        </Text>
      </View>
      <View testID={`${ID}_INFO_CONTAINER`} style={[styles.info, !showConfirmCheckbox && styles.ready]}>
        <RemoteImage
          source={require('../../../../../assets/cash-on-delivery.svg')}
          alt="Place an order with COD theme image"
          testID={`${ID}_INFO_IMAGE`}
          style={styles.picture}
        />
        {showConfirmCheckbox ? (
          <ConfirmAtHomeCheckbox label={confirmCheckboxLabel} note={confirmNoteContent} />
        ) : (
          <Text testID={`${ID}_INFO_CONTENT`} style={[styles.good, styles.centred]}>
            Click on 'Place order' below to confirm your order
          </Text>
        )}
        {cost !== 0 && (
          <Text
            testID={`${ID}_CHARGES_CONTENT`}
            style={[styles.charge, !showConfirmCheckbox && styles.centred]}
          >
            {showConfirmCheckbox
              ? `Please note, you would incur an additional charge of ₹${cost}`
              : `Pay online and save INR ₹${cost}!`}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  panel: { gap: 12 },
  title: texts.strong,
  text: texts.secondary,
  info: {
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 8,
    backgroundColor: palette.background.grey1,
  },
  picture: { width: 180, height: 117, alignSelf: 'center' },
  /** Style of the box if the shopper doesn't have to confirm anything. */
  ready: {
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: statusColors.good,
    backgroundColor: palette.background.white,
  },
  good: { ...texts.small, color: statusColors.good },
  centred: { textAlign: 'center' },
  choice: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  pressed: { opacity: 0.6 },
  label: { ...texts.body, flex: 1 },
  note: { ...texts.small, paddingLeft: 34, color: statusColors.caution },
  charge: texts.strong,
}));
