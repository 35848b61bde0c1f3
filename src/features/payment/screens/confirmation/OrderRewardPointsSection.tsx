/** Shows members how many reward points they earn with the order, and other shoppers how they can collect points. */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { LOYALTY_PAGE_URL } from '@/config/appConstants';
import { navigate } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { textColorOnBrand } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';
import { getOrderRewardPoints } from '../../state/orderConfirmation';

const PointsSection = ({ dividerTestID, children }: { dividerTestID: string; children: ReactNode }) => (
  <View>
    <View testID={dividerTestID} style={styles.divider} />
    <View style={styles.section}>
      <View style={styles.logo}>
        <Icon name="star-filled" size={20} color={textColorOnBrand} />
      </View>
      {children}
    </View>
  </View>
);

const openLoyaltyPage = () => navigate(LOYALTY_PAGE_URL);

const EarnedPointsSection = ({ points }: { points: number }) => (
  <PointsSection dividerTestID="THANKYOU_PAGE_KVZ_EARNED_SECTION_CONTAINER">
    <Text testID="THANKYOU_PAGE_KVZ_EARNED_SECTION_TEXT_YOUEARNED" style={styles.text}>
      {"You've earned up to "}
      <Text testID="THANKYOU_PAGE_KVZ_EARNED_SECTION_TEXT_POINTS" style={styles.strong}>
        {`${points} Kelvara Rewards points`}
      </Text>
      {' for future discounts.'}
    </Text>
    <View style={styles.row}>
      <Text testID="THANKYOU_PAGE_KVZ_EARNED_SECTION_TEXT_VIEW" style={styles.text}>
        {'View '}
      </Text>
      <TextButton
        label="my account"
        onPress={openLoyaltyPage}
        testID="THANKYOU_PAGE_KVZ_LINK_SECTION_MYACCOUNT_BUTTON"
        labelTestID="THANKYOU_PAGE_KVZ_EARNED_SECTION_TEXT_MYACCOUNT"
      />
      <Text testID="THANKYOU_PAGE_KVZ_EARNED_SECTION_TEXT_MORE" style={styles.text}>
        {' for more details'}
      </Text>
    </View>
  </PointsSection>
);

const JoinRewardsSection = () => (
  <PointsSection dividerTestID="THANKYOU_PAGE_KVZ_LINK_SECTION_CONTAINER">
    <Text testID="THANKYOU_PAGE_KVZ_LINK_SECTION_TEXT_EARNKVZ" style={styles.text}>
      Earn Kelvara Rewards points on your future orders
    </Text>
    <View style={styles.row}>
      <Text testID="THANKYOU_PAGE_KVZ_LINK_SECTION_TEXT_LINKACC" style={styles.strong}>
        {'Link your account in minutes '}
      </Text>
      <TextButton
        label="Start here"
        onPress={openLoyaltyPage}
        testID="THANKYOU_PAGE_KVZ_LINK_SECTION_STARTHERE_BUTTON"
        labelTestID="THANKYOU_PAGE_KVZ_LINK_SECTION_TEXT_STARTHERE"
      />
    </View>
  </PointsSection>
);

export function OrderRewardPointsSection() {
  const { memberLinkingStatus, earnedLoyaltyPoints } = useSelector(getOrderRewardPoints);
  if (memberLinkingStatus !== 'LINKED') return <JoinRewardsSection />;
  return earnedLoyaltyPoints > 0 ? <EarnedPointsSection points={earnedLoyaltyPoints} /> : null;
}

const styles = createStyles(({ palette, texts }) => ({
  divider: { height: 1, backgroundColor: palette.divider },
  section: { alignItems: 'center', gap: 12, padding: 24 },
  logo: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: palette.primary.main,
  },
  text: { ...texts.body, textAlign: 'center' },
  strong: texts.strong,
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
}));

/** Names under which the web shop uses this code. */
export {
  EarnedPointsSection as EarnedKVZPointsSection,
  JoinRewardsSection as LinkKVZSection,
  OrderRewardPointsSection as KVZPointsSection,
};
