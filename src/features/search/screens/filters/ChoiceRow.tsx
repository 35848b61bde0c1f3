import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { CheckboxIcon } from '@/ui/views/CheckboxIcon';
import { DialogRow } from './DialogRow';

interface Props {
  label: string;
  /** Number of products with this value. */
  count?: number;
  isChosen: boolean;
  /** "radio" if the shopper can choose only one row, otherwise "checkbox". */
  role: 'radio' | 'checkbox';
  onPress: () => void;
  testID: string;
  labelTestID: string;
  countTestID?: string;
  markTestID: string;
}

/** Row of a dialog with a value that the shopper can choose. */
export const ChoiceRow = ({ label, count, isChosen, role, onPress, ...ids }: Props) => (
  <DialogRow testID={ids.testID} onPress={onPress} accessibilityRole={role} aria-checked={isChosen}>
    <Text testID={ids.labelTestID} style={[styles.label, isChosen && styles.chosen]} numberOfLines={4}>
      {label}
      {count !== undefined && <Text testID={ids.countTestID} style={styles.count}>{` (${count})`}</Text>}
    </Text>
    {role === 'radio' ? (
      <View testID={ids.markTestID} style={[styles.ring, isChosen && styles.marked]}>
        {isChosen && <View style={styles.dot} />}
      </View>
    ) : (
      <CheckboxIcon testID={ids.markTestID} isChecked={isChosen} />
    )}
  </DialogRow>
);

const styles = createStyles(({ palette, typography }) => ({
  label: { flex: 1, fontFamily: typography.fontFamily, fontSize: 15, color: palette.text.primary },
  chosen: { fontFamily: typography.fontFamilySemibold },
  count: { fontFamily: typography.fontFamily, color: palette.text.link },
  ring: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 11,
    borderColor: palette.common.greyLine,
  },
  dot: { width: 11, height: 11, borderRadius: 6, backgroundColor: palette.primary.main },
  marked: { borderColor: palette.primary.main },
}));
