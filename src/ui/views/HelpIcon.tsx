import { Text } from 'react-native';
import { createStyles } from '../theme';

/** Question mark after a text. It shows that a tap on the text opens an explanation. */
export const HelpIcon = ({ testID }: { testID?: string }) => (
  <Text testID={testID} style={styles.mark} aria-hidden>
    ?
  </Text>
);

const styles = createStyles(({ palette, typography }) => ({
  mark: {
    width: 18,
    flexShrink: 0,
    height: 18,
    borderWidth: 1,
    borderRadius: 9,
    borderColor: palette.text.link,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 11,
    lineHeight: 16,
    textAlign: 'center',
    color: palette.text.link,
  },
}));
