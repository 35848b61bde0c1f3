import { Image } from 'expo-image';
import { Pressable } from 'react-native';
import { imageUrlDomainName } from '@/config/shops';
import { reachable } from '@/platform/hosts';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { createStyles } from '@/ui/theme';

const picture = reachable(
  `${imageUrlDomainName}website_images/static-pages/brand_exp/brand2images/icons/aiSearchEntry.png`,
);

/** Leads to the web shop's search by description. */
export const SmartSearchEntryPoint = () => (
  <Pressable
    testID="smart_search_entry_touch"
    style={styles.entry}
    accessibilityRole="link"
    accessibilityLabel="Smart search"
    onPress={() => navigate(`${HOME_PATH}/smartSearch`)}
  >
    <Image
      accessibilityLabel=""
      testID="smart_search_entry_image"
      source={picture}
      style={styles.picture}
      contentFit="contain"
    />
  </Pressable>
);

const styles = createStyles(() => ({
  entry: { margin: 16, marginBottom: 0 },
  picture: { width: '100%', aspectRatio: 358 / 84 },
}));
