import { StyleSheet, Text, type TextProps } from 'react-native';
import { isIOS } from '@/services/apiUtils';

/** Where Android and browsers begin a word. */
const FIRST_LETTERS = /(?<![\p{L}\p{M}\p{N}]['’]?)\p{L}/gu;

/** A text whose words begin with capitals. An iPhone would take away those within them, and make "HRX" "Hrx". */
export function CapitalisedText({ children, style, ...props }: TextProps & { children: string }) {
  const isReady = isIOS() && /\w[A-Z]/.test(children);
  return (
    <Text {...props} style={[style, !isReady && styles.capitals]}>
      {isReady ? children.replace(FIRST_LETTERS, (letter) => letter.toUpperCase()) : children}
    </Text>
  );
}

const styles = StyleSheet.create({ capitals: { textTransform: 'capitalize' } });
