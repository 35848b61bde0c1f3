import { ScrollView, Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { FieldButton } from '@/ui/views/FieldButton';
import { TextField } from '@/ui/views/TextField';

interface Props {
  barcode: string;
  isSearching: boolean;
  /** Why the last search has failed. */
  error?: string;
  /** Whether the shopper can search for the same barcode again after an error. */
  canRetry?: boolean;
  onChange: (barcode: string) => void;
  onSearch: () => void;
}

/** Form in which the shopper types a barcode. */
export function ManualBarcodeForm({ barcode, isSearching, error, canRetry, onChange, onSearch }: Props) {
  const canSearch = barcode !== '' && (!error || canRetry);
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.panel}>
      <Text style={styles.question}>Problem scanning the barcode?</Text>
      <TextField
        label="Barcode"
        placeholder="Enter barcode"
        value={barcode}
        onChangeText={onChange}
        onSubmitEditing={() => canSearch && !isSearching && onSearch()}
        error={error}
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
        returnKeyType="search"
      >
        {barcode !== '' && <FieldButton icon="close" label="Clear barcode" onPress={() => onChange('')} />}
      </TextField>
      <Button label="SEARCH" busy={isSearching} disabled={!canSearch} onPress={onSearch} />
    </ScrollView>
  );
}

const styles = createStyles(({ texts }) => ({
  panel: { padding: 16, gap: 16 },
  question: texts.title,
}));

/** Names under which the web shop uses this code. */
export { ManualBarcodeForm as MaualBarcode };
