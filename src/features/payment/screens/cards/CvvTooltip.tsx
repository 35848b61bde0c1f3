/*
 * Explains where to find the CVV, with a drawing of a card's back and a text behind an explanation
 * button. The drawing consists of plain views and is hidden from screen readers, because the text
 * says the same.
 */
import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { ExplanationButton } from '@/ui/views/ExplanationButton';

export const CvvTooltip = () => (
  <View>
    <ExplanationButton
      label="Where is the CVV?"
      explanation={
        <>
          <View style={styles.card} aria-hidden>
            <View style={styles.strip} />
            <View style={styles.signature}>
              <Text style={styles.cvv}>123</Text>
            </View>
          </View>
          <Text style={styles.text}>
            The last 3 digits on the back of your card. American Express has 4 digits on the front.
          </Text>
        </>
      }
    />
  </View>
);

/**
 * The heights add up from the top: the strip covers 16 to 42 and the signature field 56 to 82 of
 * the card's 120. The ring around the digits is 22 + 2 × 2 = 26 high, so it fills the signature
 * field, and its radius of 13 makes the ends round.
 */
const styles = createStyles(({ palette, typography, texts }) => ({
  card: { width: 200, height: 120, borderRadius: 10, backgroundColor: palette.common.lightSage },
  strip: { height: 26, marginTop: 16, backgroundColor: palette.text.primary },
  signature: {
    width: 150,
    height: 26,
    alignItems: 'flex-end',
    justifyContent: 'center',
    marginTop: 14,
    marginLeft: 14,
    backgroundColor: palette.background.white,
  },
  cvv: {
    paddingHorizontal: 8,
    borderWidth: 2,
    borderRadius: 13,
    borderColor: palette.common.errorIcon,
    fontFamily: typography.fontFamilyBold,
    fontSize: 14,
    lineHeight: 22,
    color: palette.text.primary,
  },
  text: texts.body,
}));
