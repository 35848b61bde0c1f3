import { Children, type ReactNode } from 'react';
import { View } from 'react-native';
import { createStyles } from '../theme';
import { scaleWithFont } from '../theme/fontScale';

/** Two buttons or fields side by side. If a large font needs more space, the second one moves below the first. */
export const ResponsivePair = ({ children, testID }: { children: ReactNode; testID?: string }) => (
  <View testID={testID} style={styles.row}>
    {Children.map(children, (child) => (
      <View style={styles.half}>{child}</View>
    ))}
  </View>
);

const styles = createStyles(() => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  half: { flex: 1, minWidth: scaleWithFont(130) },
}));
