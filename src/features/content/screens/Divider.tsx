import { View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { getGreyBackgroundColor } from '@/ui/theme/paletteColors';

/** Separates two blocks of a CMS page. */
export const Divider = ({ testID }: { testID?: string }) => <View testID={testID} style={styles.divider} />;

const styles = createStyles((theme) => ({
  divider: { height: 8, backgroundColor: getGreyBackgroundColor(theme) },
}));
