import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { LOYALTY_PAGE_URL } from '@/config/appConstants';
import { getTotalItems, getTotalLoyaltyPoints } from '@/features/basket/state/cart';
import { getRewardsCardTexts } from '@/features/basket/state/rewardsCard';
import { getInstorePoints, isEnrolledInRewards } from '@/features/instore/state/selectors';
import { navigate } from '@/services/navigation/navigation';
import { reportCustomEvent } from '@/services/reports';
import { getCartEventData } from '@/services/reports/cartEventData';
import { toggleSignUp } from '@/services/session/signInOverlay';
import { getUserInfo } from '@/services/session/user';
import { createStyles, theme } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { TextButton } from '@/ui/views/TextButton';

const createRewardsEvent = (eventLabel: string) =>
  getCartEventData({ eventType: 'KVZ_EVENT', data: { eventLabel } });

interface Props {
  points: number;
  /** Whether the shopper is in the rewards programme. */
  isEnrolled: boolean;
}

/** Shows how many reward points the basket earns. Its buttons let the shopper join the rewards programme. */
function RewardPointsCard({ points, isEnrolled }: Props) {
  const dispatch = useDispatch();
  const isSignedIn = !!useSelector(getUserInfo).customerPK;
  const { button, message, learnMore } = getRewardsCardTexts({ isSignedIn, isEnrolled, points });
  const signInOrEnrol = () => {
    void reportCustomEvent(createRewardsEvent(isSignedIn ? 'enroll' : 'sign in initiate'));
    if (isSignedIn) navigate(LOYALTY_PAGE_URL);
    else
      dispatch(toggleSignUp({ requestedByPage: 'cart', eventData: createRewardsEvent('sign in complete') }));
  };
  const openLearnMore = () => {
    if (isSignedIn) navigate(LOYALTY_PAGE_URL);
    // In the app, the action "link" changes nothing. Both buttons open the same sign-in.
    else dispatch(toggleSignUp({ action: 'link', requestedByPage: 'cart' }));
  };
  return (
    <View testID="kvz_main_container" style={styles.section}>
      <View testID="kvz_sub_container" style={styles.card}>
        <View testID="kvz_sub_container_header" style={styles.header}>
          <Icon name="star" size={20} color={theme.palette.text.primary} testID="kvz_icon" />
          <View testID="kvz_header_container" style={styles.title}>
            <Text testID="kvz_header_title" style={styles.titleText} accessibilityRole="header">
              Kelvara Reward points
            </Text>
          </View>
        </View>
        <View testID="kvz_rewards_content_block">
          <Text testID="kvz_rewards_content_text" style={styles.text}>
            {message}
          </Text>
        </View>
        {button && (
          <View style={styles.actions}>
            <View style={styles.button}>
              <Button
                outlined
                label={button}
                onPress={signInOrEnrol}
                testID="kvz_btn_click"
                labelTestID="kvz_btn_text"
              />
            </View>
            <TextButton
              label={learnMore}
              onPress={openLearnMore}
              testID="kvz_learn_more_click"
              labelTestID="kvz_learn_more_text"
            />
          </View>
        )}
      </View>
    </View>
  );
}

export function BasketRewardPointsSection() {
  const points = useSelector(getTotalLoyaltyPoints);
  const isEmpty = useSelector(getTotalItems) === 0;
  const { loyaltyStatus, isEmployee } = useSelector(getUserInfo);
  if (isEmpty || !points || isEmployee) return null;
  return <RewardPointsCard points={points} isEnrolled={loyaltyStatus === 'LINKED'} />;
}

/** Shows the reward points for the basket in a store. There, the cart's response says if the shopper has enrolled. */
export function InstoreRewardPointsSection() {
  const points = useSelector(getInstorePoints);
  const isEnrolled = useSelector(isEnrolledInRewards);
  return points > 0 && <RewardPointsCard points={points} isEnrolled={isEnrolled} />;
}

const styles = createStyles(({ palette, texts }) => ({
  section: { borderTopWidth: 6, borderTopColor: palette.background.grey1 },
  card: { padding: 16, gap: 12 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1 },
  titleText: texts.title,
  text: texts.body,
  actions: { flexDirection: 'row', alignItems: 'center', gap: 24 },
  button: { minWidth: 148 },
}));

/** Names under which the web shop uses this code. */
export {
  BasketRewardPointsSection as BasketKVZRewardPointsSection,
  InstoreRewardPointsSection as InstoreKVZSection,
};
