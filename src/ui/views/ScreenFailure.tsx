import { Text, View } from 'react-native';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';

/** In place of a screen that can't be had or drawn. Its header, and with it the way back, stays. */
export const ScreenFailure = ({ retry }: { retry: () => void }) => (
  <View style={styles.screen}>
    <Text style={styles.message}>{SOMETHING_WENT_WRONG_TRY_LATER}</Text>
    <Button label="Try again" onPress={retry} />
  </View>
);

const styles = createStyles(({ palette, typography }) => ({
  screen: {
    flex: 1,
    justifyContent: 'center',
    gap: 24,
    padding: 24,
    backgroundColor: palette.background.white,
  },
  message: {
    fontFamily: typography.fontFamily,
    fontSize: 16,
    lineHeight: 24,
    textAlign: 'center',
    color: palette.text.primary,
  },
}));
