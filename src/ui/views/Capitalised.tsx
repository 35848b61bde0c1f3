import { StyleSheet, Text, type TextProps } from 'react-native';
import { isIOS } from '@/services/apiUtils';
import { textTransformCapitalize } from '@/services/encoding';

/** A text whose words begin with capitals. An iPhone would take away those within them, and make "HRX" "Hrx". */
export function Capitalised({ children, style, ...props }: TextProps & { children: string }) {
  const isReady = isIOS() && /\w[A-Z]/.test(children);
  return (
    <Text {...props} style={[style, !isReady && styles.capitals]}>
      {isReady ? textTransformCapitalize(children) : children}
    </Text>
  );
}

const styles = StyleSheet.create({ capitals: { textTransform: 'capitalize' } });
