import type { ReactNode } from 'react';
import { Pressable } from 'react-native';
import { createStyles } from '../theme';
import { Icon, type IconName } from './Icon';

interface Props {
  icon: IconName;
  /** Name for screen readers. */
  label: string;
  onPress: () => void;
  color?: string;
  testID?: string;
  iconTestID?: string;
  /** Content on top of the icon, such as a count. */
  children?: ReactNode;
}

/** Icon that can be tapped. Its margins leave 16 points between the icons if several buttons are in a row. */
export function IconButton({ icon, label, onPress, color, testID, iconTestID, children }: Props) {
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Icon name={icon} color={color} testID={iconTestID} />
      {children}
    </Pressable>
  );
}

const styles = createStyles(() => ({
  button: {
    width: 44,
    height: 44,
    marginHorizontal: -2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.7 },
}));
