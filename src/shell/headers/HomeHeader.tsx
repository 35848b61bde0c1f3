import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { getShopperSummary } from '@/features/loyalty/state/shopperSummary';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { reportAnalyticsEvent } from '@/services/reports';
import { createStyles } from '@/ui/theme';
import { IconButton } from '@/ui/views/IconButton';
import { HomeHeaderLogo } from './HomeHeaderLogo';
import { brandBarColor, getIconColor } from './headerColors';
import { MembershipBadge } from './MembershipBadge';

const color = getIconColor(brandBarColor);

export function HomeHeader({ navigation }: { navigation: ScreenNavigation }) {
  const { top } = useSafeAreaInsets();
  const { isLoyal = false } = useSelector(getShopperSummary);
  const openNotifications = () => {
    const eventName = 'notification_icon_clicked';
    void reportAnalyticsEvent(
      { eventName, eventCategory: 'Notification', eventAction: 'notification icon clicked' },
      eventName,
    );
    navigation.navigate('NotificationCentre');
  };
  return (
    <View testID="uber_home_header_root" style={[styles.bar, { paddingTop: top }]}>
      <View testID="uber_home_header_container_row" style={styles.row}>
        <View testID="uber_home_header_left" style={styles.left}>
          <HomeHeaderLogo navigation={navigation} />
        </View>
        <View testID="uber_home_header_right" style={styles.right}>
          {isLoyal && <MembershipBadge navigation={navigation} />}
          <IconButton
            icon="search"
            label="Search"
            testID="uber_home_header_search_button"
            iconTestID="uber_home_header_search_icon"
            color={color}
            onPress={() => navigation.navigate('Search')}
          />
          <IconButton
            icon="bell"
            label="Notifications"
            testID="uber_home_header_notification_button"
            iconTestID="uber_home_header_notification_icon"
            color={color}
            onPress={openNotifications}
          />
        </View>
      </View>
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  bar: { backgroundColor: brandBarColor },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 16,
    paddingRight: 8,
    borderBottomWidth: 0.5,
    borderBottomColor: palette.common.borderline ?? '#CCCCCC',
  },
  left: { flex: 1 },
  right: { flexDirection: 'row', alignItems: 'center' },
}));

/** Names under which the web shop uses this code. */
export { HomeHeader as UberHomeHeader };
