import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { cornerRadius } from '@/ui/theme/brand';
import { Button } from '@/ui/views/Button';
import { TextButton } from '@/ui/views/TextButton';

interface Props {
  /** Whether the basket contains products. The link to the basket is then more important than this button. */
  hasProducts?: boolean;
  onPress: () => void;
}

/** Box with a button that opens the form for typing a barcode. */
export const ManualBarcodePrompt = ({ hasProducts, onPress }: Props) => (
  <View style={styles.box}>
    <Text style={styles.question}>Problem scanning the barcode?</Text>
    {hasProducts ? (
      <TextButton label="Enter barcode" onPress={onPress} />
    ) : (
      <Button label="Enter barcode" onPress={onPress} />
    )}
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  box: {
    margin: 16,
    padding: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: Math.max(8, Math.min(cornerRadius, 16)),
    backgroundColor: palette.common.gray95,
  },
  question: { ...texts.strong, flex: 1 },
}));

/** Names under which the web shop uses this code. */
export { ManualBarcodePrompt as MaualBarcodeEntry };
