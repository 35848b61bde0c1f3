/** The payment step of the checkout. */
import { type ReactNode, useRef, useState } from 'react';
import { type ScrollView, Text, View } from 'react-native';
import { useStore } from 'react-redux';
import { BankOfferSection } from '@/features/product/screens/offers/BankOfferSection';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { KeyboardAwareScrollView } from '@/ui/views/KeyboardAwareScrollView';
import { getFetchBinBasedOfferData } from '../../state/bankOffers';
import { MyCredits } from '../tenders/MyCredits';
import { OtherTenders } from '../tenders/OtherTenders';
import { ClosedWhilePaying } from './ClosedWhilePaying';
import { CommonWebsiteInfo } from './CommonWebsiteInfo';
import { MobilePaymentMethods } from './MobilePaymentMethods';
import { PaymentFailureModal } from './PaymentFailureModal';

const GAP = 16;

interface Props {
  /** What is being paid for. `showEnd` brings it into view once it has unfolded. */
  summary: (showEnd: () => void) => ReactNode;
}

export function MobilePaymentContainer({ summary }: Props) {
  const page = useRef<ScrollView>(null);
  const offset = useRef(0);
  /** An opened row stays under the finger, whatever has closed above it, and comes up to be seen whole. */
  const follow = (row: View, tappedAt?: number) =>
    row.measureInWindow((_left, now, _width, height) => {
      const top = tappedAt ?? now;
      const steady = offset.current + now - top;
      if (now !== top) page.current?.scrollTo({ y: steady, animated: false });
      page.current?.getNativeScrollRef()?.measureInWindow((_x, edge, _w, visible) => {
        const below = Math.min(top + height + GAP - edge - visible, top - edge - GAP);
        if (below > 0) page.current?.scrollTo({ y: steady + below, animated: true });
      });
    });
  const { getState } = useStore<RootState>();
  /** Offers that come once the shopper is busy below them stand at the end, where they push nothing away. */
  const [areOffersLate, setOffersLate] = useState(false);
  const noteTouch = () => {
    if (getFetchBinBasedOfferData(getState()).length === 0) setOffersLate(true);
    return false;
  };
  // By its key, the section stays the same one in either place, and asks once.
  const offers = !useIsInStore() && <BankOfferSection key="offers" />;
  const showEnd = () => setTimeout(() => page.current?.scrollToEnd({ animated: true }), 100);
  return (
    <>
      <KeyboardAwareScrollView
        ref={page}
        showsVerticalScrollIndicator={false}
        onScroll={({ nativeEvent }) => {
          offset.current = nativeEvent.contentOffset.y;
        }}
        scrollEventThrottle={16}
        contentContainerStyle={styles.page}
      >
        <Text style={styles.heading} accessibilityRole="header">
          Payment methods
        </Text>
        {!areOffersLate && offers}
        <ClosedWhilePaying>
          <View
            testID="mobilePaymentSection"
            style={styles.section}
            onStartShouldSetResponderCapture={noteTouch}
          >
            <View testID="paymentMethodsSection" style={styles.methods}>
              <MyCredits />
              <MobilePaymentMethods onUnfold={follow} />
            </View>
            <OtherTenders onUnfold={follow} />
          </View>
        </ClosedWhilePaying>
        <CommonWebsiteInfo />
        <View style={styles.summary} onStartShouldSetResponderCapture={noteTouch}>
          {summary(showEnd)}
        </View>
        {areOffersLate && offers}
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
