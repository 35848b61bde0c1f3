/** Messages that replace the list of favourites if it's empty or couldn't be loaded. */
import { ScrollView, Text, View } from 'react-native';
import { PREFIX_URL } from '@/config/appConstants';
import { imageBaseUrl } from '@/config/shops';
import { navigate, openOnlyHomePage } from '@/services/navigation/navigation';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';

const IMAGE_FOLDER = `${imageBaseUrl}website_images/in/my-account`;

export const EmptyFavourites = () => (
  <ScrollView testID="empty_favourites_container" contentContainerStyle={styles.column}>
    <RemoteImage
      testID="empty_favourites_images"
      source={`${IMAGE_FOLDER}/generic_empty_favourites.png`}
      fit="contain"
      style={styles.picture}
    />
    <View testID="empty_favourites_content" style={styles.texts}>
      <Text testID="empty_favourites_content_title" style={styles.title} accessibilityRole="header">
        Hmmm. No favourites as yet.
      </Text>
      <Text testID="empty_favourites_content_desc" style={styles.text}>
        Favourite the products you love and buy them whenever you like!
      </Text>
    </View>
    <View testID="empty_favourites_button_space" style={styles.button}>
      <Button
        testID="empty_favourites_gotohome_button"
        labelTestID="empty_favourites_gotohome_button_text"
        label="Start Shopping"
        accessibilityLabel="go to homepage"
        onPress={openOnlyHomePage}
      />
    </View>
  </ScrollView>
);

export const FavouritesError = () => (
  <ScrollView testID="empty_favourites_container" contentContainerStyle={styles.column}>
    <RemoteImage
      testID="empty_favourites_image"
      source={`${IMAGE_FOLDER}/generic_error_favourites.png`}
      fit="contain"
      style={styles.picture}
    />
    <View style={styles.texts}>
      <Text testID="empty_favourites_content_title" style={styles.title} accessibilityRole="header">
        😔 Oops! Something went wrong while loading your favourites
      </Text>
      <Text testID="empty_favourites_content_desc" style={styles.text}>
        Please click below to go back to the home page or try reloading the page.
      </Text>
    </View>
    <View style={styles.button}>
      <Button
        testID="empty_favourites_gotohome_btn"
        labelTestID="empty_favourites_gotohome_btn_text"
        label="Go to Home"
        // Unlike `openOnlyHomePage`, this keeps the favourites open below the home page. The shopper can go back and try
        // again.
        onPress={() => navigate(PREFIX_URL)}
      />
    </View>
  </ScrollView>
);

const styles = createStyles(({ texts }) => ({
  column: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 24 },
  picture: { width: 240, height: 240, backgroundColor: 'transparent' },
  texts: { gap: 8, maxWidth: 320 },
  title: { ...texts.heading, textAlign: 'center' },
  text: { ...texts.secondary, textAlign: 'center' },
  button: { alignSelf: 'stretch' },
}));
