import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { buildUrl } from '@/services/http';
import { navigate } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { getThankYouPageData } from '../../state/orderConfirmation';

export const TrackOrderButton = ({ orderCode }: { orderCode: string }) => (
  <Button
    label="Track your order"
    onPress={() => navigate(buildUrl('/my-account/order/', [orderCode]))}
    testID="THANKYOU_PAGE_HOMEDELIVERY_ORDERDETAILS_SECTION_BUTTON_TRACKORDER"
    labelTestID="THANKYOU_PAGE_HOMEDELIVERY_ORDERDETAILS_SECTION_TEXT_TRACKORDER"
  />
);

interface ConfirmedDeliverySlot {
  deliverySlotdate: string;
  deliverySlotStartTime: string;
  deliverySlotEndTime: string;
}

/** Shows the day and time when an order of furniture is delivered. */
const FurnitureOrderDetails = ({ slot }: { slot: ConfirmedDeliverySlot }) => (
  <View testID="THANKYOU_PAGE_DMSORDER_SECTION_CONTAINER" style={styles.van}>
    <Text testID="THANKYOU_PAGE_DMSORDER_SECTION_TEXT_HEADING" style={styles.title}>
      {"Here's how your deliveries will be made:"}
    </Text>
    <Text testID="THANKYOU_PAGE_DMSORDER_SECTION_TEXT_SUBHEADING" style={styles.strong}>
      Scheduled delivery
    </Text>
    <Text style={styles.arrival}>
      <Text testID="THANKYOU_PAGE_DMSORDER_SECTION_TEXT_CONTENT" style={styles.strong}>
        Nesterra
      </Text>
      {' furniture should arrive by Scheduled delivery on '}
      <Text style={styles.strong}>{slot.deliverySlotdate}</Text>
      {' between '}
      <Text style={styles.strong}>{`${slot.deliverySlotStartTime}-${slot.deliverySlotEndTime} hours`}</Text>
    </Text>
  </View>
);

/** Shows when an order of furniture is delivered, or a button to track any other order. */
export function HomeDeliveryOrderDetails({ orderCode }: { orderCode: string }) {
  const { zelvoConfirmedDeliverySlot } = useSelector(getThankYouPageData);
  const {
    deliverySlotdate = '',
    deliverySlotStartTime = '',
    deliverySlotEndTime = '',
  } = zelvoConfirmedDeliverySlot?.[0]?.value ?? {};
  const slot = { deliverySlotdate, deliverySlotStartTime, deliverySlotEndTime };
  // Only furniture has a delivery time. If a part of it is missing, the page shows nothing, because the text would have
  // gaps.
  const isFurnitureOrder = Object.values(slot).some(Boolean);
  const isSlotComplete = Object.values(slot).every(Boolean);
  return (
    <View testID="THANKYOU_PAGE_HOMEDELIVERY_ORDERDETAILS_SECTION_CONTAINER">
      {!isFurnitureOrder && <TrackOrderButton orderCode={orderCode} />}
      {isSlotComplete && (
        <>
          <Text
            testID="THANKYOU_PAGE_HOMEDELIVERY_ORDERDETAILS_SECTION_TEXT_WILLCALL"
            style={styles.willCall}
          >
            We will call you soon to confirm your order.
          </Text>
          <FurnitureOrderDetails slot={slot} />
        </>
      )}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  willCall: { ...texts.body, paddingBottom: 16 },
  van: { gap: 12, paddingTop: 16, borderTopWidth: 1, borderTopColor: palette.divider },
  title: texts.title,
  strong: texts.strong,
  arrival: {
    ...texts.body,
    paddingLeft: 12,
    borderLeftWidth: 3,
    borderLeftColor: palette.primary.main,
  },
}));

/** Names under which the web shop uses this code. */
export { FurnitureOrderDetails as DMSOrderDetails };
