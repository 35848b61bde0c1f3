/** What is said over the lower edge of the basket, above its total. */
import { useEffect, useState } from 'react';
import { Animated, Platform, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { IconButton } from '@/ui/views/IconButton';
import { instoreBasketResetNotificationsState } from '../../state/basket';
import {
  getInstoreBasketNotification,
  hasCarryBagError,
  instoreCartTotalCount,
  isSelfCheckoutEnabledConfig,
  isSelfCheckoutUnavailable,
  isUserNearbyStoreSelector,
  storeDetailsDataFetched,
} from '../../state/selectors';
import { FAR_AWAY_MESSAGE } from './InstoreEmptyBasketSection';

const NOTIFICATION_DURATION_MS = 3000;

function InstoreCartNotification() {
  const dispatch = useDispatch();
  const { show, notifyType, notifyMessage } = useSelector(getInstoreBasketNotification);
  // One that takes the place of another has the rest of its time.
  useEffect(() => {
    if (!show) return;
    const timer = setTimeout(
      () => dispatch(instoreBasketResetNotificationsState()),
      NOTIFICATION_DURATION_MS,
    );
    return () => {
      clearTimeout(timer);
      // Whoever leaves the page has seen it.
      dispatch(instoreBasketResetNotificationsState());
    };
  }, [show, dispatch]);
  return (
    show && (
      <AnnouncedText style={[styles.notice, notifyType === 'error' && styles.error]}>
        {notifyMessage?.replace(/<[^>]*>/g, '')}
      </AnnouncedText>
    )
  );
}

/** Stays, so it hides nothing. */
const InstoreCarryBagErrorMsgSection = () =>
  useSelector(hasCarryBagError) && (
    <AnnouncedText style={[styles.strip, styles.error]}>
      Something went wrong while adding carry bags. Please proceed without carry bags
    </AnnouncedText>
  );

function FarAwayFromStorePrompt() {
  const isEmpty = useSelector(instoreCartTotalCount) === 0;
  const [isOpen, setOpen] = useState(true);
  if (!isOpen) return null;
  return (
    <View style={styles.panel}>
      <View style={styles.panelTexts}>
        <Text style={styles.panelTitle}>Away from store ?</Text>
        <Text style={styles.panelText}>
          {isEmpty
            ? FAR_AWAY_MESSAGE
            : 'You seem to be far away from the store. Please visit the store to continue shopping or move these products to your online basket'}
        </Text>
      </View>
      <IconButton icon="close" label="Close" color="#FFFFFF" onPress={() => setOpen(false)} />
    </View>
  );
}

/** Comes up from below for a few seconds. */
function CurrentBasketSection() {
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const to = (toValue: number) =>
      Animated.timing(shown, { toValue, duration: 1000, useNativeDriver: Platform.OS !== 'web' });
    const visit = Animated.sequence([Animated.delay(1000), to(1), Animated.delay(3000), to(0)]);
    visit.start();
    return () => visit.stop();
  }, [shown]);
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [32, 0] });
  return (
    <View style={styles.window}>
      <Animated.View style={[styles.current, { transform: [{ translateY }] }]}>
        <Text style={styles.panelTitle}>You are now viewing instore basket</Text>
      </Animated.View>
    </View>
  );
}

export function BasketNotices() {
  const hasStore = useSelector(storeDetailsDataFetched);
  const isNear = useSelector(isUserNearbyStoreSelector);
  const isRefused = useSelector(isSelfCheckoutUnavailable);
  const isEnabled = useSelector(isSelfCheckoutEnabledConfig);
  return (
    <>
      <View style={styles.edge}>
        <View style={styles.notices}>
          <InstoreCartNotification />
          {hasStore && !isNear && !isRefused && <FarAwayFromStorePrompt />}
          {hasStore && isNear && !isRefused && isEnabled && <CurrentBasketSection />}
        </View>
      </View>
      <InstoreCarryBagErrorMsgSection />
    </>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  /** Takes no room itself. */
  edge: { height: 0, zIndex: 1 },
  notices: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'box-none' },
  notice: {
    ...texts.body,
    margin: 16,
    padding: 12,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: palette.common.lightSage,
  },
  error: { backgroundColor: palette.background.lightRed },
  strip: { ...texts.body, paddingHorizontal: 16, paddingVertical: 12 },
  panel: { flexDirection: 'row', alignItems: 'flex-start', backgroundColor: palette.common.mediumGrey },
  panelTexts: { flex: 1, padding: 16, gap: 4 },
  panelTitle: { ...texts.strong, color: '#FFFFFF' },
  panelText: { ...texts.body, color: '#FFFFFF' },
  window: { height: 32, overflow: 'hidden', pointerEvents: 'none' },
  current: {
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.common.mediumGrey,
  },
}));
