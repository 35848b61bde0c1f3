import { Pressable } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { getHeaderMemberBadgeUrl } from '@/config/shops';
import { programmeName } from '@/features/loyalty/state/programmeNames';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { reportAnalyticsEvent } from '@/services/reports';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';

/** Kind of event with which analytics counts all taps on membership links, not only those that add something. */
const MEMBERSHIP_EVENT = 'SubscriptionItemAddedToBasket';

/** Badge that members see. A tap opens the page about their benefits. */
export function MembershipBadge({ navigation }: { navigation: ScreenNavigation }) {
  const open = () => {
    void reportAnalyticsEvent(
      {
        eventName: 'uberHomepage',
        eventCategory: 'Uber Homepage',
        eventAction: `${programmeName}logo clicked`,
      },
      MEMBERSHIP_EVENT,
    );
    navigation.navigate('Membership');
  };
  return (
    <Pressable
      testID="subscribe_icon_button"
      accessibilityRole="button"
      accessibilityLabel="Membership"
      onPress={open}
      style={styles.button}
    >
      <RemoteImage
        testID="right_header_subscribe_icon_image"
        source={getHeaderMemberBadgeUrl(BUILD_CONCEPT)}
        style={styles.badge}
        fit="contain"
      />
    </Pressable>
  );
}

const styles = createStyles(() => ({
  button: { height: 44, justifyContent: 'center', marginRight: 8 },
  badge: { width: 56, height: 29, borderRadius: 3 },
}));
