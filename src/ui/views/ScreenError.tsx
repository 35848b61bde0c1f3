import { Text, View } from 'react-native';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { createStyles } from '../theme';
import { Button } from './Button';
import { NoticeCard } from './NoticeCard';

/** Shown instead of a screen that failed to load or render. The header stays, so that the shopper can go back. */
export const ScreenError = ({ retry }: { retry: () => void }) => (
  <View style={styles.screen}>
    <NoticeCard icon="replay">
      <Text style={styles.message}>{SOMETHING_WENT_WRONG_TRY_LATER}</Text>
    </NoticeCard>
    <Button label="Try again" onPress={retry} />
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  screen: {
    flex: 1,
    justifyContent: 'center',
    gap: 16,
    padding: 16,
    backgroundColor: palette.background.white,
  },
  // Narrow enough to put each sentence on its own line.
  message: { maxWidth: 240, textAlign: 'center', ...texts.title },
}));
