import { View } from 'react-native';
import { createStyles } from '@/ui/theme';

/** Says that something is chosen behind the name that it stands beside. */
export const ActiveFilterDot = () => <View style={styles.dot} />;

const styles = createStyles(({ palette }) => ({
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: palette.primary.main },
}));
