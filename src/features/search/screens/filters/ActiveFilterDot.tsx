import { View } from 'react-native';
import { createStyles } from '@/ui/theme';

/** Dot beside the name of a filter. It shows that the filter is active. */
export const ActiveFilterDot = () => <View style={styles.dot} />;

const styles = createStyles(({ palette }) => ({
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: palette.primary.main },
}));
