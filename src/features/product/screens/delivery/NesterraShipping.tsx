/**
 * Delivery section of Nesterra's product pages: the pincode check and the return policy, then cards with other facts.
 */
import { Text, useWindowDimensions, View } from 'react-native';
import { addPathPrefix } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { CardStrip } from '@/ui/views/CardStrip';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';
import { shippingLabels } from '../../state/shippingLabels';
import { InstallmentDialog } from '../offers/InstallmentDialog';
import { DeliveryRow } from './DeliveryRow';
import { PincodeCheck } from './PincodeCheck';
import { useDeliveryInfo } from './useDeliveryInfo';

const CARD_DURATION_MS = 5000;

const handleLinkPress = (path?: string) => navigate(addPathPrefix(path, '/in/en'));

export function NesterraShipping({ pid }: { pid: string }) {
  const { width } = useWindowDimensions();
  const {
    product,
    returnPolicy,
    returnPolicyLink,
    installmentText,
    isClickCollectEligible,
    hasSameDayDelivery,
  } = useDeliveryInfo();
  const { conceptDelivery: isDeliveredByShop } = product;
  const cards = [
    isClickCollectEligible && (
      <DeliveryRow
        key="click-collect"
        icon="store"
        title={shippingLabels.ccTitle}
        text={shippingLabels.ccDescription}
        testID="pdp_details_click_collect_info"
      >
        <TextButton label="Details" onPress={() => handleLinkPress('/click-and-collect')} />
      </DeliveryRow>
    ),
    installmentText && (
      <DeliveryRow
        key="emi"
        icon="card"
        title="Easy Installments"
        text={installmentText}
        testID="pdp_details_pay_installment_info"
      >
        <InstallmentDialog />
      </DeliveryRow>
    ),
    hasSameDayDelivery && (
      <DeliveryRow
        key="same-day"
        icon="parcel"
        title={shippingLabels.sameDayDelivery}
        text={shippingLabels.sameDayDeliveryOrder}
        testID="pdp_details_sameday_deliver_info"
      />
    ),
    <DeliveryRow
      key="payment"
      icon="wallet"
      title="Payment"
      text={shippingLabels.paymentMsg}
      testID="pdp_details_payment_info"
    />,
    isDeliveredByShop && (
      <DeliveryRow
        key="delivery"
        icon="parcel"
        title="Delivery"
        text={shippingLabels.nqDeliveryMsg}
        testID="pdp_details_delivery_info"
      />
    ),
  ].filter(Boolean);

  return (
    <View testID="nq_shipping_msgs_main_container" style={styles.section}>
      {/* If Nesterra delivers the product itself, the shopper chooses the delivery date during the checkout. */}
      {!isDeliveredByShop && (
        <View nativeID="nq-pin-code-info" style={styles.pincodeSection}>
          <View style={styles.check}>
            <Icon name="parcel" size={24} testID="nq_check_pincode_section_icon" />
            <PincodeCheck pid={pid} />
          </View>
          {!!returnPolicy.text && (
            <View nativeID="return-info">
              <DeliveryRow
                icon={returnPolicy.icon}
                title={returnPolicy.text}
                text={returnPolicy.note}
                testID="nq_return_container"
                iconTestID="nq_exchange_return_icon"
                titleTestID="nq_exchange_text_line1"
                textTestID="nq_exchange_text_line2"
              >
                <TextButton
                  label="Details"
                  onPress={() => handleLinkPress(returnPolicyLink)}
                  testID="nq_return_details_cta"
                  labelTestID="nq_return_details_cta_text"
                />
              </DeliveryRow>
              {!!returnPolicy.warning && (
                <Text testID="nq_pincode_exchange_msg" style={styles.warning}>
                  {returnPolicy.warning}
                </Text>
              )}
            </View>
          )}
        </View>
      )}
      <CardStrip
        testID="nq_shipping_messages_scroll_container"
        cardWidth={width * 0.8}
        interval={CARD_DURATION_MS}
        paging={{
          name: 'message',
          testID: 'nq_shipping_prev_arrow_container',
          countTestID: 'nq_shipping_msgs_count_text',
          previousTestID: 'nq_shipping_prev_arrow_button',
          nextTestID: 'nq_shipping_next_arrow_button',
        }}
      >
        {cards.map((card) => (
          <View key={(card as { key: string }).key} style={styles.card}>
            {card}
          </View>
        ))}
      </CardStrip>
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  section: { paddingVertical: 8 },
  pincodeSection: { paddingHorizontal: 16, paddingBottom: 8 },
  check: { flexDirection: 'row', gap: 12, paddingVertical: 12 },
  warning: { ...texts.error, paddingLeft: 36 },
  card: {
    flex: 1,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: palette.divider,
  },
}));

/** Names under which the web shop uses this code. */
export { NesterraShipping as NqShipping };
