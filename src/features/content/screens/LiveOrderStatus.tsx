import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { Divider } from '@/features/content/screens/Divider';
import { type ActiveOrder, liveOrder } from '@/features/content/state/homeWidgets';
import { navigate } from '@/services/navigation/navigation';
import { getUserInfo } from '@/services/session/user';
import { useRequest } from '@/services/useRequest';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { createStyles, theme } from '@/ui/theme';
import { getDarkSeaFoamGreenColor } from '@/ui/theme/paletteColors';
import { statusColors } from '@/ui/theme/statusColors';
import { Button } from '@/ui/views/Button';
import { CapitalisedText } from '@/ui/views/CapitalisedText';
import { Icon } from '@/ui/views/Icon';
import { BlockTitle } from './BlockTitle';
import { type BlockProps, reportPromotion, toPromotionEvent } from './blocks';
import { useKeepHeight } from './StableHeightView';
import { shortenProductName } from './shortenProductName';
import { useReportWhenSeen } from './useReportWhenSeen';

const TITLE = 'Live Order Status';
const green = getDarkSeaFoamGreenColor(theme);

type StepState = 'done' | 'current' | 'upcoming';

const Step = ({ label, date = '', state }: { label: string; date?: string; state: StepState }) => (
  <View style={styles.step}>
    <View style={[styles.marker, state !== 'upcoming' && styles.reached, state === 'done' && styles.done]} />
    <Text style={[styles.stepLabel, state === 'current' && styles.current]}>{label}</Text>
    {/* Shows only the day and the month, without the year. */}
    <Text style={styles.date}>{date.slice(0, 6)}</Text>
  </View>
);

function OrderSteps({ orderPlacedDate, orderShippedDate }: ActiveOrder) {
  const isShipped = !!orderShippedDate;
  return (
    <View style={styles.steps}>
      <Step label="Ordered" date={orderPlacedDate} state={isShipped ? 'done' : 'current'} />
      <View style={styles.connector} />
      <Step label="Shipped" date={orderShippedDate} state={isShipped ? 'current' : 'upcoming'} />
      <View style={styles.connector} />
      <Step label="Delivery" state="upcoming" />
    </View>
  );
}

/** Status of the order that is on its way to a signed-in shopper. */
export function LiveOrderStatus(block: BlockProps) {
  const { slot, page } = block;
  const { uid } = useSelector(getUserInfo);
  const { data, fetching } = useRequest(liveOrder, { uid }, { reload: 'onEveryVisit' });
  useKeepHeight(fetching);

  const reportView = () => reportPromotion(page, toPromotionEvent(block, slot.slotId, 1), 'promoView');
  // The data is loaded again at each visit, so each visit is reported as a view.
  useReportWhenSeen(data, () => data.product && reportView());

  if (!data.product) return null;
  const { product, updatedDeliveryMsg, deliveryEstimate, trackURL } = data;
  return (
    <>
      <View style={styles.block}>
        <BlockTitle>{TITLE}</BlockTitle>
        <View style={styles.card}>
          <AutoSizeImage
            uri={product?.images?.[0]?.url}
            placeholderName="loading_rect_150@2x.png"
            style={styles.image}
          />
          <View style={styles.details}>
            <CapitalisedText style={styles.name} numberOfLines={2}>
              {shortenProductName(product?.name)}
            </CapitalisedText>
            <View style={styles.delivery}>
              <Icon name="parcel" size={18} color={green} />
              <Text style={styles.message}>{updatedDeliveryMsg || `Arriving ${deliveryEstimate ?? ''}`}</Text>
            </View>
            <OrderSteps {...data} />
          </View>
        </View>
        <View style={styles.buttons}>
          {trackURL && (
            <View style={styles.button}>
              <Button label="Track order" onPress={() => navigate(trackURL)} />
            </View>
          )}
          <View style={styles.button}>
            <Button
              label="View all orders"
              outlined
              onPress={() => {
                navigate('/my-account/orders');
                // Analytics expects a second view for this tap, and no click.
                reportView();
              }}
            />
          </View>
        </View>
      </View>
      <Divider testID="uber_home_page_api_component_divider" />
    </>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  /** The background covers the skeleton that `StableHeightView` shows while the status reloads. */
  block: { paddingVertical: 16, backgroundColor: palette.background.white },
  card: {
    marginHorizontal: 16,
    padding: 12,
    flexDirection: 'row',
    gap: 12,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: palette.divider,
  },
  image: { width: 80, height: 100, borderRadius: 4 },
  details: { flex: 1, gap: 8 },
  name: texts.strong,
  delivery: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  message: { flex: 1, fontFamily: typography.fontFamilySemibold, fontSize: 14, color: statusColors.good },
  steps: { flexDirection: 'row' },
  connector: { flex: 1, height: 1, marginTop: 5, backgroundColor: palette.common.lightSage },
  step: { alignItems: 'center' },
  marker: {
    width: 10,
    height: 10,
    borderWidth: 2,
    borderRadius: 5,
    borderColor: palette.common.lightSage,
  },
  reached: { borderColor: green },
  done: { backgroundColor: green },
  stepLabel: texts.small,
  current: { fontFamily: typography.fontFamilySemibold, color: palette.text.primary },
  date: { fontFamily: typography.fontFamily, fontSize: 10, lineHeight: 14, color: palette.text.link },
  buttons: { marginTop: 12, marginHorizontal: 16, flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  button: { flexGrow: 1 },
}));
