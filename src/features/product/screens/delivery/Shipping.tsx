/**
 * Delivery section of the product page: arrival date, returns, pickup and instalments. Nesterra uses `NesterraShipping`
 * instead.
 */
import { View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { navigate } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';
import { shippingLabels } from '../../state/shippingLabels';
import { InstallmentDialog } from '../offers/InstallmentDialog';
import { DeliveryRow } from './DeliveryRow';
import { PincodeCheck } from './PincodeCheck';
import { useDeliveryInfo } from './useDeliveryInfo';

export function Shipping({ pid }: { pid: string }) {
  const {
    product,
    returnPolicy,
    returnPolicyLink,
    installmentText,
    isPriceLoaded,
    isClickCollectEligible,
    hasSameDayDelivery,
  } = useDeliveryInfo();
  return (
    <View testID="pdp_details_other_info_shipping_main_container" style={styles.section}>
      {!product.isGiftCard && (
        <View testID="pdp_details_check_pincode_section" style={styles.check}>
          <Icon name="parcel" size={24} testID="pdp_details_check_pincode_section_icon" />
          <PincodeCheck pid={pid} />
        </View>
      )}
      {!!returnPolicy.text && (
        <DeliveryRow
          icon={returnPolicy.icon}
          title={returnPolicy.text}
          text={returnPolicy.note}
          testID="exchange_Info"
          iconTestID="exchange_return_icon"
          titleTestID="exchange_return_line1"
        >
          <TextButton
            label="Details"
            onPress={() => navigate(returnPolicyLink)}
            testID="exchange_return_link"
            labelTestID="exchange_return_link_text"
          />
        </DeliveryRow>
      )}
      {isClickCollectEligible && BUILD_CONCEPT !== 'pemmi' && (
        <DeliveryRow
          icon="store"
          title={shippingLabels.ccTitle}
          text={shippingLabels.ccDescription}
          testID="pdp_details_click_collect_info"
          textTestID="pdp_details_click_collect_info_text3"
        >
          <TextButton
            label="Details"
            onPress={() => navigate('/in/en/click-and-collect')}
            testID="pdp_details_click_collect_info_text2"
          />
        </DeliveryRow>
      )}
      {!!installmentText && (
        <DeliveryRow
          icon="card"
          title={shippingLabels.piTitle}
          text={installmentText}
          testID="pdp_details_pay_installment_info"
        >
          <InstallmentDialog />
        </DeliveryRow>
      )}
      {!isPriceLoaded && !product.isGiftCard && <View style={styles.installmentPlaceholder} />}
      {hasSameDayDelivery && (
        <DeliveryRow
          icon="parcel"
          title={shippingLabels.sameDayDelivery}
          text={shippingLabels.sameDayDeliveryOrder}
          testID="pdp_details_sameday_deliver_info"
        />
      )}
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  section: {
    marginHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: palette.divider,
  },
  /**
   * Has the height of the row about instalments, so that the content below doesn't jump when the price is loaded. Nearly
   * all products have this row, except gift cards.
   */
  installmentPlaceholder: { height: 88 },
  check: { flexDirection: 'row', gap: 12, paddingVertical: 12 },
}));
