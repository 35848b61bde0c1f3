/** The payment step of the checkout. */
import { type ReactNode, useRef } from 'react';
import { type ScrollView, Text, View } from 'react-native';
import { BankOfferSection } from '@/features/product/screens/offers/BankOfferSection';
import { createStyles } from '@/ui/theme';
import { KeyboardAwareScrollView } from '@/ui/views/KeyboardAwareScrollView';
import { MyCredits } from '../tenders/MyCredits';
import { OtherTenders } from '../tenders/OtherTenders';
import { CommonWebsiteInfo } from './CommonWebsiteInfo';
import { MobilePaymentMethods } from './MobilePaymentMethods';
import { PaymentFailureModal } from './PaymentFailureModal';

interface Props {
  /** What is being paid for. `showEnd` brings it into view once it has unfolded. */
  summary: (showEnd: () => void) => ReactNode;
}

export function MobilePaymentContainer({ summary }: Props) {
  const page = useRef<ScrollView>(null);
  const showEnd = () => setTimeout(() => page.current?.scrollToEnd({ animated: true }), 100);
  return (
    <>
      <KeyboardAwareScrollView
        ref={page}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.page}
      >
        <Text style={styles.heading} accessibilityRole="header">
          Payment methods
        </Text>
        <BankOfferSection />
        <View testID="mobilePaymentSection" style={styles.section}>
          <View testID="paymentMethodsSection" style={styles.methods}>
            <MyCredits />
            <MobilePaymentMethods />
          </View>
          <OtherTenders />
        </View>
        <CommonWebsiteInfo />
        <View style={styles.summary}>{summary(showEnd)}</View>
      </KeyboardAwareScrollView>
      <PaymentFailureModal />
    </>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  page: { paddingVertical: 16, gap: 16 },
  heading: { ...texts.heading, paddingHorizontal: 16 },
  section: { paddingHorizontal: 16, gap: 16 },
  methods: { gap: 12 },
  summary: { borderTopWidth: 8, borderColor: palette.background.grey1 },
}));
