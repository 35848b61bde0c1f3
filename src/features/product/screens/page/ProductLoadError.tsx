/** Error page for a product that can't be loaded. The shopper can only go back. */
import { useNavigation } from '@react-navigation/native';
import { Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { capitalizeFirstLetters } from '@/services/encoding';
import { openOnlyHomePage } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { NoticeCard } from '@/ui/views/NoticeCard';
import { Overlay } from '@/ui/views/Overlay';

export function ProductLoadError() {
  const navigation = useNavigation();
  const leave = () => {
    if (navigation.canGoBack()) navigation.goBack();
    else openOnlyHomePage();
  };
  const title = capitalizeFirstLetters(BUILD_CONCEPT);
  return (
    <Overlay label={title} onClose={leave}>
      <View style={styles.page}>
        <NoticeCard icon="replay">
          <Text style={styles.title} accessibilityRole="header">
            {title}
          </Text>
          <Text style={styles.message}>Something went wrong. Please try again later.</Text>
          <View style={styles.line} />
          <View style={styles.button}>
            <Button label="OK" onPress={leave} />
          </View>
        </NoticeCard>
      </View>
    </Overlay>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  page: { flex: 1, justifyContent: 'center', padding: 16, backgroundColor: palette.background.white },
  title: texts.heading,
  message: { ...texts.body, maxWidth: 240, textAlign: 'center' },
  line: { alignSelf: 'stretch', height: 1, marginTop: 4, backgroundColor: palette.common.lightSage },
  button: { alignSelf: 'stretch' },
}));
