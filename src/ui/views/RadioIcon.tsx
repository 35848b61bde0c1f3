import { View } from 'react-native';
import { createStyles } from '../theme';

interface Props {
  isSelected: boolean;
  testID?: string;
  dotTestID?: string;
}

/** Circle of a radio button. It can't be tapped itself: the row around it is the control. */
export const RadioIcon = ({ isSelected, testID, dotTestID }: Props) => (
  <View testID={testID} style={styles.ring}>
    {isSelected && <View testID={dotTestID} style={styles.dot} />}
  </View>
);

const styles = createStyles(({ palette }) => ({
  ring: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 10,
    borderColor: palette.text.primary,
  },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: palette.primary.main },
}));
