import { Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import { signals } from '@/ui/theme/signals';
import { Explained } from '@/ui/views/Explained';

const EXPLANATION = 'Already at best price, no further discounts apply';

/** Marks a price that no offer makes any better. */
export const BestPriceComponent = () => (
  <Explained
    label={EXPLANATION}
    explanation={<Text style={styles.explanation}>{EXPLANATION}</Text>}
    style={styles.badge}
  >
    <Text style={styles.text}>BEST PRICE</Text>
    <Text style={styles.mark} aria-hidden>
      !
    </Text>
  </Explained>
);

const styles = createStyles(({ palette, typography, texts }) => ({
  badge: {
    minHeight: 22,
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: 4,
    backgroundColor: signals.good,
  },
  text: { fontFamily: typography.fontFamilyBold, fontSize: 10, color: palette.background.white },
  mark: {
    width: 14,
    borderRadius: 7,
    overflow: 'hidden',
    textAlign: 'center',
    fontFamily: typography.fontFamilyBold,
    fontSize: 10,
    lineHeight: 14,
    color: signals.good,
    backgroundColor: palette.background.white,
  },
  explanation: texts.body,
}));
