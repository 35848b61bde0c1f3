/** A product that can't be had: there is nothing to do here but to go back. */
import { useNavigation } from '@react-navigation/native';
import { Text, View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { textTransformCapitalize } from '@/services/encoding';
import { resetApp } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { corner } from '@/ui/theme/brand';
import { Button } from '@/ui/views/Button';
import { Layer } from '@/ui/views/Layer';

export function ProductFailure() {
  const navigation = useNavigation();
  const leave = () => {
    if (navigation.canGoBack()) navigation.goBack();
    else resetApp();
  };
  const title = textTransformCapitalize(BUILD_CONCEPT);
  return (
    <Layer label={title} onClose={leave}>
      <View style={styles.page}>
        <View style={styles.card}>
          <Text style={styles.title} accessibilityRole="header">
            {title}
          </Text>
          <Text style={styles.message}>Something went wrong. Please try again later.</Text>
          <Button label="OK" onPress={leave} />
        </View>
      </View>
    </Layer>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  page: {
    flex: 1,
    justifyContent: 'center',
    padding: 24,
    backgroundColor: palette.background.white,
  },
  card: {
    padding: 24,
    gap: 16,
    borderWidth: 1,
    borderColor: palette.divider,
    borderRadius: corner,
  },
  title: texts.heading,
  message: {
    fontFamily: typography.fontFamily,
    fontSize: 15,
    lineHeight: 22,
    color: palette.text.primary,
  },
}));
