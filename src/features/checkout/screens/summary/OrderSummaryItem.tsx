import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ComboImages } from '@/features/basket/screens/items/ComboImages';
import { DeliveryEstimate, LabelledValue } from '@/features/basket/screens/items/ItemDetails';
import type { CartCombo, CartItem, FormattedCartEntry } from '@/features/basket/state/cartItems';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { ProductBadge } from '@/ui/views/ProductBadge';
import { getEstimatedDeliveryDays } from '../../state/addresses';
import { getSelectedDeliveryDate } from '../../state/deliverySlots';
import { getSelectedShippingMethod, HOME_DELIVERY } from '../../state/shipping';

interface Props {
  entry: FormattedCartEntry;
  image: ReactNode;
  quantity: number;
  children: ReactNode;
}

function SummaryRow({ entry, image, quantity, children }: Props) {
  const isFreeProduct = !entry.isCombo && !entry.offerPrice;
  return (
    <View style={styles.row}>
      {image}
      <View style={styles.texts}>
        <Text style={styles.name} numberOfLines={2}>
          {entry.name}
        </Text>
        <View style={styles.line}>
          {isFreeProduct ? (
            <Text style={[styles.price, styles.free]}>Free</Text>
          ) : (
            <Text style={styles.price}>{`₹ ${entry.offerPrice}`}</Text>
          )}
          <Text style={styles.quantity}>{`Qty: ${quantity}`}</Text>
        </View>
        {children}
      </View>
    </View>
  );
}

/** Product image. Square images fill their frame, all others are shown without cutting anything off. */
function ItemImage({ source }: { source?: string }) {
  const [isSquare, setSquare] = useState(false);
  return (
    <RemoteImage
      source={source}
      fit={isSquare ? 'cover' : 'contain'}
      placeholderName="loading_150@2x.png"
      onLoad={({ width, height }) => setSquare(width === height)}
      style={styles.image}
    />
  );
}

function ItemDeliveryEstimate({ entry }: { entry: CartItem }) {
  const isHomeDelivery = useSelector(getSelectedShippingMethod) === HOME_DELIVERY;
  const slotDate = useSelector(getSelectedDeliveryDate);
  const { tatDeliveryEstimatedDateMessage: estimatedDate, tatDeliveryEstimate: estimatedDays } =
    entry.deliveryEstimateTatData;
  const isEstimateKnown = !!(estimatedDate || estimatedDays);
  if (!isHomeDelivery || !isEstimateKnown) return null;
  const { conceptDelivery: isFurniture } = entry;
  if (isFurniture) {
    // Furniture arrives on the day that the shopper has chosen. The estimated date only changes the label, which is
    // then the same as that of the other products.
    const label = estimatedDate ? 'Expected by' : 'Delivery by';
    return <DeliveryEstimate label={label} when={slotDate || 'Select delivery slot'} />;
  }
  if (estimatedDate) return <DeliveryEstimate label="Expected by" when={estimatedDate} />;
  return <DeliveryEstimate label="Delivery in" when={`${estimatedDays} days`} />;
}

export function OrderSummaryItem({ entry }: { entry: CartItem }) {
  const isShipped = !entry.isGiftCard && !entry.isSubscriptionItem;
  return (
    <SummaryRow entry={entry} quantity={entry.quantity} image={<ItemImage source={entry.images.carousel} />}>
      {isShipped ? <ItemDeliveryEstimate entry={entry} /> : <ProductBadge text="INSTANT DELIVERY" fitsText />}
      {entry.isGiftCard && (
        <View>
          <LabelledValue label="Receiver:" value={entry.receiverName} />
          <LabelledValue label="Sender:" value={entry.senderName} />
        </View>
      )}
    </SummaryRow>
  );
}

export function OrderSummaryComboItem({ entry }: { entry: CartCombo }) {
  const isHomeDelivery = useSelector(getSelectedShippingMethod) === HOME_DELIVERY;
  const days = useSelector(getEstimatedDeliveryDays);
  const testID = 'ORDER_SUMMARY.COMBO_ITEM';
  return (
    <SummaryRow
      entry={entry}
      quantity={entry.entries.reduce((sum, { quantity }) => sum + quantity, 0)}
      image={<ComboImages images={entry.images} testID={testID} />}
    >
      {/* This label is meant to differ from that of single products, which is "Delivery in". */}
      {isHomeDelivery && !!days && (
        <DeliveryEstimate label="Delivery by" when={`${days} days`} testID={testID} />
      )}
    </SummaryRow>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  row: {
    flexDirection: 'row',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: palette.divider,
    borderRadius: 8,
  },
  image: { width: 88, height: 124, borderRadius: 8, overflow: 'hidden' },
  texts: { flex: 1, gap: 6 },
  name: texts.strong,
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
  },
  price: texts.title,
  free: { color: statusColors.good },
  quantity: texts.body,
}));
