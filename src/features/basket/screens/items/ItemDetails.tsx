/** The details of an item that are shown below its name and price. */
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import {
  getExchangeReturnIcon,
  getExchangeReturnPolicyText,
} from '@/features/catalogue/state/commerceRecords';
import { DELIVERS_FURNITURE } from '@/features/checkout/state/deliverySlots';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { Icon } from '@/ui/views/Icon';
import { ProductBadge } from '@/ui/views/ProductBadge';
import type { CartItem, FormattedCartEntry } from '../../state/cartItems';

export function CouponStatus({ appliedVoucherData }: Pick<FormattedCartEntry, 'appliedVoucherData'>) {
  const [voucher] = appliedVoucherData;
  if (!voucher?.voucherCode) return null;
  return voucher.isVoucherApplicable ? (
    <Text style={styles.good}>Coupon applied</Text>
  ) : (
    <Text style={styles.text}>Coupon not applied</Text>
  );
}

export const LabelledValue = ({ label, value }: { label: string; value: string | null }) =>
  !!value && (
    <Text style={styles.text} numberOfLines={1}>
      {label} <Text style={styles.value}>{value}</Text>
    </Text>
  );

export const ItemSpecifications = ({ item }: { item: CartItem }) => (
  <>
    <LabelledValue label="Sold By :" value={item.sellerName} />
    {item.isGiftCard && (
      <>
        <LabelledValue label="Receiver name:" value={item.receiverName} />
        <LabelledValue label="Receiver email:" value={item.receiverEmail} />
      </>
    )}
    {!item.isGiftCard && !item.isSubscriptionItem && (
      <View style={styles.line}>
        <LabelledValue label="Colour:" value={item.color} />
        <LabelledValue label="Size:" value={item.size} />
      </View>
    )}
  </>
);

export function ReturnPolicy({ item }: { item: CartItem }) {
  const { conceptDelivery: usesFurnitureVan, exchangeEnabled: isExchangedAtPincode } = item;
  const canExchange = item.isExchangeAllowed && isExchangedAtPincode;
  const isReturnable = item.isReturnableProduct ?? false;
  const text = getExchangeReturnPolicyText({
    isExchangeAllowedFlag: canExchange,
    exchangeWindow: item.exchangeWindow ?? undefined,
    isReturnable,
    returnWindow: item.returnWindow ?? undefined,
    concept: BUILD_CONCEPT,
  });
  // Furniture that the shop delivers with its own van has no such policy.
  if (usesFurnitureVan || !text) return null;
  return (
    <View style={[styles.line, styles.shrinking]}>
      <Icon name={getExchangeReturnIcon(canExchange, isReturnable)} size={16} />
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

/** Returns a label such as "Expected by", and the text behind it, such as the delivery date. */
function getDeliveryTexts(
  { conceptDelivery: usesFurnitureVan, deliveryEstimateTatData }: CartItem,
  pincodeError: string,
): [label: string, value?: string] {
  const { tatDeliveryEstimatedDateMessage: date, tatDeliveryEstimate: days } = deliveryEstimateTatData;
  if (usesFurnitureVan && DELIVERS_FURNITURE) return ['Choose delivery date at checkout'];
  if (date) return ['Expected by', date];
  if (days) return ['Delivery in', `${days} days`];
  return pincodeError ? [pincodeError] : ['Delivery in', 'Enter Pincode above'];
}

interface DeliveryEstimateProps {
  label: string;
  when?: string;
  /** Prefix of the test ids. */
  testID?: string;
}

export const DeliveryEstimate = ({ label, when, testID }: DeliveryEstimateProps) => (
  <View style={[styles.line, styles.shrinking]}>
    <Icon name="calendar" size={16} testID={testID && `${testID}.DELIVERY_ICON`} />
    <Text style={styles.text} testID={testID && `${testID}.DELIVERY_TEXT`}>
      {label}
      {!!when && <Text style={styles.value}> {when}</Text>}
    </Text>
  </View>
);

export function ItemDeliveryTime({ item }: { item: CartItem }) {
  const pincodeError = useSelector(({ basket }: RootState) => basket.userPinCodeForm.apiErrorMessage);
  if (item.isGiftCard || item.isSubscriptionItem) return <ProductBadge fitsText />;
  const [label, when] = getDeliveryTexts(item, pincodeError);
  return <DeliveryEstimate label={label} when={when} />;
}

const styles = createStyles(({ palette, texts }) => ({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8 },
  shrinking: { flexShrink: 1, flexWrap: 'nowrap' },
  text: { ...texts.small, flexShrink: 1 },
  value: { color: palette.text.primary },
  good: { ...texts.strong, fontSize: 12, lineHeight: 18, color: statusColors.good },
}));

/** Names under which the web shop uses this code. */
export { ItemDeliveryTime as ItemDeliveryIn };
