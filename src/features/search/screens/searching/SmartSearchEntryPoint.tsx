import { Pressable } from 'react-native';
import { imageBaseUrl } from '@/config/shops';
import { navigate } from '@/services/navigation/navigation';
import { HOME_PATH } from '@/services/navigation/routes';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';

const IMAGE_URL = `${imageBaseUrl}website_images/static-pages/brand_exp/brand2images/icons/aiSearchEntry.png`;

/** Link to the web shop's smart search, where shoppers describe what they need. */
export const SmartSearchEntryPoint = () => (
  <Pressable
    testID="smart_search_entry_touch"
    style={styles.entry}
    accessibilityRole="link"
    accessibilityLabel="Smart search"
    onPress={() => navigate(`${HOME_PATH}/smartSearch`)}
  >
    <RemoteImage
      testID="smart_search_entry_image"
      source={IMAGE_URL}
      placeholderName="loading_landscape_150@2x.png"
      style={styles.image}
      fit="contain"
    />
  </Pressable>
);

const styles = createStyles(() => ({
  entry: { margin: 16, marginBottom: 0 },
  image: { width: '100%', aspectRatio: 358 / 84 },
}));
