import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { inkOnBrand } from '@/ui/theme/brand';
import { Icon } from '@/ui/views/Icon';
import { DialogRow } from './DialogRow';

interface Props {
  label: string;
  /** How many products the choice leaves. */
  count?: number;
  isChosen: boolean;
  /** "radio": one of them at a time. */
  role: 'radio' | 'checkbox';
  onPress: () => void;
  testID: string;
}

export const ChoiceRow = ({ label, count, isChosen, role, onPress, testID }: Props) => (
  <DialogRow testID={testID} onPress={onPress} accessibilityRole={role} aria-checked={isChosen}>
    <Text style={[styles.label, isChosen && styles.chosen]} numberOfLines={4}>
      {label}
      {count !== undefined && <Text style={styles.count}>{` (${count})`}</Text>}
    </Text>
    {role === 'radio' ? (
      <View style={[styles.mark, styles.round, isChosen && styles.marked]}>
        {isChosen && <View style={styles.dot} />}
      </View>
    ) : (
      <View style={[styles.mark, isChosen && styles.marked, isChosen && styles.filled]}>
        {isChosen && <Icon name="tick" size={16} color={inkOnBrand} />}
      </View>
    )}
  </DialogRow>
);

const styles = createStyles(({ palette, typography }) => ({
  label: { flex: 1, fontFamily: typography.fontFamily, fontSize: 15, color: palette.text.primary },
  chosen: { fontFamily: typography.fontFamilySemibold },
  count: { fontFamily: typography.fontFamily, color: palette.text.link },
  mark: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 4,
    borderColor: palette.common.greyLine,
  },
  round: { borderRadius: 11 },
  dot: { width: 11, height: 11, borderRadius: 6, backgroundColor: palette.primary.main },
  marked: { borderColor: palette.primary.main },
  filled: { backgroundColor: palette.primary.main },
}));
