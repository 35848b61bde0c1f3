import { View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { createStyles } from '@/ui/theme';
import { CapitalisedText } from '@/ui/views/CapitalisedText';

interface Props {
  children: string;
  /** Test id of the text. The line below the text has the same id with "_underline" at the end. */
  testID?: string;
  frameTestID?: string;
}

/**
 * Title of a block, with a line below it. Editors write titles in different ways, so all get the same capitalisation.
 */
export const BlockTitle = ({ children, testID, frameTestID }: Props) => (
  <View testID={frameTestID} style={styles.block}>
    <CapitalisedText testID={testID} accessibilityRole="header" style={styles.title}>
      {children}
    </CapitalisedText>
    <View testID={testID && `${testID}_underline`} style={styles.bar} />
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  block: {
    paddingHorizontal: 16,
    paddingBottom: 16,
    alignItems: isNesterraConcept(BUILD_CONCEPT) ? 'center' : 'flex-start',
  },
  title: texts.heading,
  bar: { width: 40, height: 2, marginTop: 4, backgroundColor: palette.primary.main },
}));
