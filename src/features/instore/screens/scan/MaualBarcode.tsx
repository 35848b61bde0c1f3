import { ScrollView, Text } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { FieldButton } from '@/ui/views/FieldButton';
import { TextField } from '@/ui/views/TextField';

interface Props {
  barcode: string;
  isSearching: boolean;
  /** Why the last one led nowhere. */
  problem?: string;
  /** The same one may be looked for again. */
  mayRepeat?: boolean;
  onChange: (barcode: string) => void;
  onSearch: () => void;
}

export function MaualBarcode({ barcode, isSearching, problem, mayRepeat, onChange, onSearch }: Props) {
  const isReady = barcode !== '' && (!problem || mayRepeat);
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.panel}>
      <Text style={styles.question}>Problem scanning the barcode?</Text>
      <TextField
        label="Barcode"
        placeholder="Enter barcode"
        value={barcode}
        onChangeText={onChange}
        onSubmitEditing={() => isReady && !isSearching && onSearch()}
        error={problem}
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
        returnKeyType="search"
      >
        {barcode !== '' && <FieldButton icon="close" label="Clear barcode" onPress={() => onChange('')} />}
      </TextField>
      <Button label="SEARCH" busy={isSearching} disabled={!isReady} onPress={onSearch} />
    </ScrollView>
  );
}

const styles = createStyles(({ texts }) => ({
  panel: { padding: 16, gap: 16 },
  question: texts.title,
}));
