import { View } from 'react-native';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { createStyles } from '@/ui/theme';
import { CapitalisedText } from '@/ui/views/CapitalisedText';

interface Props {
  children: string;
  /** The text's; the bar below it is named after it. */
  testID?: string;
  frameTestID?: string;
}

/** The heading of a block, underlined in the shop's colour. Editors write them in many ways; here they look alike. */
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
