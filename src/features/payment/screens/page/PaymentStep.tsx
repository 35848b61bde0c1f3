/** The payment step of the checkout. */
import { type ReactNode, type RefObject, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, type ScrollView, Text, View } from 'react-native';
import { useStore } from 'react-redux';
import { BankOfferSection } from '@/features/product/screens/offers/BankOfferSection';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { KeyboardAwareScrollView } from '@/ui/views/KeyboardAwareScrollView';
import { getBankOffers } from '../../state/bankOffers';
import { MyCredits } from '../deductions/MyCredits';
import { PointsAndGiftCards } from '../deductions/PointsAndGiftCards';
import { DisabledWhilePaying } from './DisabledWhilePaying';
import { PaymentFailureModal } from './PaymentFailureModal';
import { PaymentMethodList } from './PaymentMethodList';
import { PaymentSecurityInfo } from './PaymentSecurityInfo';

const GAP = 16;

/** Time until the details of the order summary have opened. */
const SUMMARY_OPENING_MS = 100;

/**
 * Returns `scrollToOpenedRow`, which makes a row visible after the shopper has opened it. The scroll view must report
 * its position to `onScroll`.
 */
function useScrollToOpenedRow(scrollView: RefObject<ScrollView | null>) {
  const scrollPosition = useRef(0);
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    scrollPosition.current = nativeEvent.contentOffset.y;
  };

  /**
   * Scrolls down until the whole row is visible. If it is too high for the screen, its top stays visible. `rowTop` is
   * the position of its top edge on the screen while the page is scrolled to `currentScrollPosition`.
   */
  const scrollDownToRow = (currentScrollPosition: number, rowTop: number, rowHeight: number) =>
    scrollView.current?.getNativeScrollRef()?.measureInWindow((_left, viewTop, _width, viewHeight) => {
      const hiddenHeight = rowTop + rowHeight + GAP - (viewTop + viewHeight);
      const maxDistance = rowTop - GAP - viewTop;
      const distance = Math.min(hiddenHeight, maxDistance);
      if (distance > 0) scrollView.current?.scrollTo({ y: currentScrollPosition + distance, animated: true });
    });

  /**
   * Makes a row visible after it has opened. The row that was open before has closed. If it was above this one, this
   * row has moved up, so it is scrolled back to where the shopper has tapped it. `topWhenTapped` is the position of the
   * row's top edge on the screen at that moment.
   */
  const scrollToOpenedRow = (row: View, topWhenTapped?: number) =>
    row.measureInWindow((_left, currentTop, _width, rowHeight) => {
      const wantedTop = topWhenTapped ?? currentTop;
      const distanceMovedUp = wantedTop - currentTop;
      const newScrollPosition = scrollPosition.current - distanceMovedUp;
      if (distanceMovedUp !== 0) scrollView.current?.scrollTo({ y: newScrollPosition, animated: false });
      scrollDownToRow(newScrollPosition, wantedTop, rowHeight);
    });
  return { onScroll, scrollToOpenedRow };
}

interface Props {
  /** Renders the order summary. It calls `scrollToEnd` when the shopper opens its details. */
  renderSummary: (scrollToEnd: () => void) => ReactNode;
}

export function PaymentStep({ renderSummary }: Props) {
  const scrollView = useRef<ScrollView>(null);
  const { onScroll, scrollToOpenedRow } = useScrollToOpenedRow(scrollView);
  const scrollToEnd = () =>
    setTimeout(() => scrollView.current?.scrollToEnd({ animated: true }), SUMMARY_OPENING_MS);

  const { getState } = useStore<RootState>();
  // Bank offers that haven't loaded yet will appear at the end of the page, so that they don't push down what the shopper
  // is about to tap.
  const [showOffersAtEnd] = useState(() => getBankOffers(getState()).length === 0);
  const offers = !useIsInStore() && <BankOfferSection />;
  return (
    <>
      <KeyboardAwareScrollView
        ref={scrollView}
        showsVerticalScrollIndicator={false}
        onScroll={onScroll}
        scrollEventThrottle={16}
        contentContainerStyle={styles.page}
      >
        <Text style={styles.heading} accessibilityRole="header">
          Payment methods
        </Text>
        {!showOffersAtEnd && offers}
        <DisabledWhilePaying>
          <View testID="mobilePaymentSection" style={styles.section}>
            <View testID="paymentMethodsSection" style={styles.methods}>
              <MyCredits />
              <PaymentMethodList onUnfold={scrollToOpenedRow} />
            </View>
            <PointsAndGiftCards onUnfold={scrollToOpenedRow} />
          </View>
        </DisabledWhilePaying>
        <PaymentSecurityInfo />
        <View style={styles.summary}>{renderSummary(scrollToEnd)}</View>
        {showOffersAtEnd && offers}
      </KeyboardAwareScrollView>
      <PaymentFailureModal />
    </>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  page: { paddingVertical: GAP, gap: GAP },
  heading: { ...texts.heading, paddingHorizontal: 16 },
  section: { paddingHorizontal: 16, gap: 12 },
  methods: { gap: 12 },
  summary: { borderTopWidth: 8, borderColor: palette.background.grey1 },
}));

/** Names under which the web shop uses this code. */
export { PaymentStep as MobilePaymentContainer };
