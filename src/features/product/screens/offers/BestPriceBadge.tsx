import { Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { ExplanationButton } from '@/ui/views/ExplanationButton';

const EXPLANATION = 'Already at best price, no further discounts apply';

/** Badge for a price that no offer can lower further. */
export const BestPriceBadge = () => (
  <ExplanationButton
    label={EXPLANATION}
    explanation={<Text style={styles.explanation}>{EXPLANATION}</Text>}
    style={styles.badge}
  >
    <Text style={styles.text}>BEST PRICE</Text>
    <Text style={styles.mark} aria-hidden>
      !
    </Text>
  </ExplanationButton>
);

const styles = createStyles(({ palette, typography, texts }) => ({
  badge: {
    minHeight: 22,
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: 4,
    backgroundColor: statusColors.good,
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
    color: statusColors.good,
    backgroundColor: palette.background.white,
  },
  explanation: texts.body,
}));

/** Names under which the web shop uses this code. */
export { BestPriceBadge as BestPriceComponent };
