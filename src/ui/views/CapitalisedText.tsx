import { StyleSheet, Text, type TextProps } from 'react-native';
import { isIOS } from '@/services/apiUtils';

/** First letters of words, by the same rules that Android and browsers use to capitalise a text. */
const WORD_INITIALS = /(?<![\p{L}\p{M}\p{N}]['’]?)\p{L}/gu;

/**
 * Shows a text with a capital at the start of each word. An iPhone's own text style would change "HRX" into "Hrx". So
 * texts with capitals within a word are converted here instead.
 */
export function CapitalisedText({ children, style, ...props }: TextProps & { children: string }) {
  const hasCapitalInsideWord = /\w[A-Z]/.test(children);
  const wouldLoseCapital = isIOS() && hasCapitalInsideWord;
  return (
    <Text {...props} style={[style, !wouldLoseCapital && styles.capitals]}>
      {wouldLoseCapital ? children.replace(WORD_INITIALS, (letter) => letter.toUpperCase()) : children}
    </Text>
  );
}

const styles = StyleSheet.create({ capitals: { textTransform: 'capitalize' } });
