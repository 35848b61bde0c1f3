/** What a signed-in shopper's next order could earn, on a picture of their own. */
import { useRef, useState } from 'react';
import { Dimensions, Pressable, ScrollView, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { getCouponsFromResponse } from '@/features/catalogue/state/commerceRecords';
import { getSegmentationBannerResponse } from '@/features/content/state/homeWidgets';
import { getUserInfo } from '@/services/session/user';
import { useRequest } from '@/services/useRequest';
import { AutoSizeImage } from '@/ui/pictures/AutoSizeImage';
import { sisImageMapper } from '@/ui/pictures/renditions';
import { createStyles, theme } from '@/ui/theme';
import { inkOnBrand } from '@/ui/theme/brand';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Icon } from '@/ui/views/Icon';
import { IconButton } from '@/ui/views/IconButton';
import { TextLink } from '@/ui/views/TextLink';
import { cartCoupons } from '../state/cartCoupons';
import { CountdownTimer } from './CountdownTimer';
import { useRoom } from './WidgetRoom';

type Coupon = ReturnType<typeof getCouponsFromResponse>[number];

const GAP = 10;
const CARD_WIDTH = Math.floor(Dimensions.get('window').width * 0.8);
/** One shop promises nothing to the second. */
const isTimed = !isNesterraConcept(BUILD_CONCEPT);

const CouponText = ({ coupon: { discountCode, message, endDate } }: { coupon: Coupon }) => (
  <>
    <Text style={styles.code} numberOfLines={1}>
      {discountCode}
    </Text>
    <Text style={styles.message} numberOfLines={2}>
      {message}
    </Text>
    {isTimed && <CountdownTimer endDate={endDate} />}
  </>
);

function CartCouponsList({ coupons, onClose }: { coupons: readonly Coupon[]; onClose: () => void }) {
  return (
    <BottomSheet label="Offers and discounts" onClose={onClose}>
      {/* A tap anywhere closes it; scrolling doesn't. */}
      <Pressable
        testID="uhp_coupons_component_coupon_list_modal"
        onPress={onClose}
        accessible={false}
        tabIndex={-1}
        style={styles.sheet}
      >
        <View style={styles.header}>
          <Text accessibilityRole="header" style={styles.heading}>
            Offers and discounts
          </Text>
          <IconButton icon="close" label="Close" onPress={onClose} />
        </View>
        {coupons.map((coupon, place) => (
          // One code may stand for several offers.
          <View key={place} style={styles.listed}>
            <CouponText coupon={coupon} />
          </View>
        ))}
      </Pressable>
    </BottomSheet>
  );
}

function CouponRow({ coupons, onOpen }: { coupons: readonly Coupon[]; onOpen: (coupon: Coupon) => void }) {
  const row = useRef<ScrollView>(null);
  const [current, setCurrent] = useState(0);
  const count = coupons.length;
  const step = CARD_WIDTH + GAP;
  /** Beyond either end it goes on at the other. */
  const turn = (by: 1 | -1) => row.current?.scrollTo({ x: ((current + by + count) % count) * step });
  return (
    <>
      <ScrollView
        ref={row}
        testID={`uhp_coupons_component_${count > 1 ? 'multiple' : 'single'}_offer_section`}
        horizontal
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setCurrent(Math.round(nativeEvent.contentOffset.x / step))}
        contentContainerStyle={styles.row}
      >
        {coupons.map((coupon, place) => (
          <Pressable
            key={place}
            accessibilityRole="button"
            onPress={() => onOpen(coupon)}
            style={({ pressed }) => [styles.card, pressed && styles.pressed]}
          >
            <CouponText coupon={coupon} />
            <Text style={styles.more} aria-hidden>
              +
            </Text>
          </Pressable>
        ))}
      </ScrollView>
      {count > 1 && (
        <View testID="uhp_coupons_component_bottom_control_section" style={styles.paging}>
          <Text style={styles.place}>{`${current + 1}/${count}`}</Text>
          <View style={styles.backwards}>
            <IconButton icon="chevron" label="Previous offer" onPress={() => turn(-1)} />
          </View>
          <IconButton icon="chevron" label="Next offer" onPress={() => turn(1)} />
        </View>
      )}
    </>
  );
}

interface PanelProps {
  coupons: readonly Coupon[];
  background: string;
}

function CouponPanel({ coupons, background }: PanelProps) {
  const [opened, setOpened] = useState<readonly Coupon[]>();
  return (
    <View testID="uhp_coupons_component_background_image">
      <AutoSizeImage uri={background} imageLoader="loading_rect_150@2x.png" style={styles.background} />
      <View testID="uhp_coupons_component_offers_section" style={styles.panel}>
        <View style={styles.header}>
          <Icon name="gift" color={theme.palette.text.primary} />
          <Text accessibilityRole="header" style={styles.heading}>
            Offers & Discounts
          </Text>
          {coupons.length > 1 && <TextLink label="View all" onPress={() => setOpened(coupons)} />}
        </View>
        <CouponRow coupons={coupons} onOpen={(coupon) => setOpened([coupon])} />
      </View>
      {opened && <CartCouponsList coupons={opened} onClose={() => setOpened(undefined)} />}
    </View>
  );
}

export function CartCouponsComponent() {
  const { uid } = useSelector(getUserInfo);
  const { data, fetching } = useRequest(cartCoupons, { uid }, 'visit');
  const personal = useSelector(getSegmentationBannerResponse);
  useRoom(fetching || personal.fetching);
  const coupons = getCouponsFromResponse(data.promotions);
  // The first of the shopper's own pictures is a banner of its own.
  const background = sisImageMapper(personal.data.trendingBannerList?.[0]?.trendingBanners?.[1]?.medias);
  const isShown = coupons.length > 0 && background !== '';

  return isShown && <CouponPanel coupons={coupons} background={background} />;
}

const styles = createStyles(({ palette, typography }) => ({
  background: { height: 550 },
  panel: {
    position: 'absolute',
    left: 15,
    right: 15,
    bottom: 15,
    paddingVertical: 12,
    borderRadius: 16,
    backgroundColor: palette.background.white,
  },
  header: { minHeight: 44, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
  heading: {
    flex: 1,
    fontFamily: typography.fontFamilyBold,
    fontSize: 18,
    lineHeight: 26,
    color: palette.text.primary,
  },
  row: { paddingHorizontal: 16, gap: GAP },
  card: {
    width: CARD_WIDTH,
    minHeight: 130,
    padding: 16,
    // For the plus.
    paddingBottom: 48,
    gap: 4,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 12,
    borderColor: palette.primary.main,
  },
  pressed: { opacity: 0.7 },
  more: {
    position: 'absolute',
    right: 12,
    bottom: 12,
    width: 32,
    borderRadius: 16,
    overflow: 'hidden',
    textAlign: 'center',
    fontFamily: typography.fontFamilyMedium,
    fontSize: 22,
    lineHeight: 32,
    color: inkOnBrand,
    backgroundColor: palette.primary.main,
  },
  code: {
    fontFamily: typography.fontFamilyBold,
    fontSize: 16,
    lineHeight: 22,
    color: palette.text.primary,
  },
  message: {
    fontFamily: typography.fontFamily,
    fontSize: 14,
    lineHeight: 20,
    color: palette.text.primary,
  },
  paging: { paddingRight: 8, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  place: { fontFamily: typography.fontFamilySemibold, fontSize: 14, color: palette.text.primary },
  backwards: { transform: [{ scaleX: -1 }] },
  sheet: { minHeight: 300, paddingBottom: 16 },
  listed: {
    marginHorizontal: 16,
    paddingVertical: 16,
    gap: 4,
    borderTopWidth: 1,
    borderTopColor: palette.divider,
  },
}));
