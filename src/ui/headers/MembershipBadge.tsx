import { Image } from 'expo-image';
import { Pressable } from 'react-native';
import { newGaEventTracker } from '@/app/analytics';
import { getConceptMembershipImageBadge } from '@/app/commonUtils/concept';
import type { ScreenNavigation } from '@/app/navigation/routes';
import { BUILD_CONCEPT } from '@/config/build';
import { reachable } from '@/platform/hosts';
import { createStyles } from '../theme';

interface Props {
  navigation: ScreenNavigation;
  /** As the reports call it. */
  programme: string;
}

/** Shown to members: leads to what their membership gives them. */
export function MembershipBadge({ navigation, programme }: Props) {
  const open = () => {
    void newGaEventTracker(
      {
        eventName: 'uberHomepage',
        eventCategory: 'Uber Homepage',
        eventAction: `${programme}logo clicked`,
      },
      'SubscriptionItemAddedToBasket',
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
      <Image
        accessibilityLabel=""
        testID="right_header_subscribe_icon_image"
        source={reachable(getConceptMembershipImageBadge(BUILD_CONCEPT))}
        style={styles.badge}
        contentFit="contain"
      />
    </Pressable>
  );
}

const styles = createStyles(() => ({
  button: { height: 44, justifyContent: 'center', marginRight: 8 },
  badge: { width: 56, height: 29, borderRadius: 3 },
}));
