import { use } from 'react';
import { Pressable, Text } from 'react-native';
import { createStyles } from '../theme';
import { ControlFontScaleContext } from '../theme/fontScale';

interface Props {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  testID?: string;
  labelTestID?: string;
}

/**
 * Button that looks like a link within a text. Its touch area is as large as that of other buttons, but takes no space
 * from the text around it.
 */
export function TextButton({ label, onPress, disabled = false, testID, labelTestID }: Props) {
  return (
    <Pressable
      testID={testID}
      style={({ pressed }) => [styles.touchArea, (pressed || disabled) && styles.faded]}
      onPress={onPress}
      disabled={disabled}
      accessibilityRole="button"
    >
      <Text testID={labelTestID} style={styles.label} maxFontSizeMultiplier={use(ControlFontScaleContext)}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  touchArea: { paddingVertical: 12, marginVertical: -12, paddingHorizontal: 8, marginHorizontal: -8 },
  faded: { opacity: 0.6 },
  label: {
    ...texts.strong,
    textDecorationLine: 'underline',
    textDecorationColor: palette.primary.main,
  },
}));
