import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import { createStyles, theme } from '../theme';
import { getBlackTextColor, getConceptBackgroundColor } from '../theme/paletteColors';

interface Props {
  testID?: string;
  /** Name of the option for screen readers. */
  accessibilityLabel?: string;
  selected?: boolean;
  onSelect?: (selected: boolean) => void;
  selectedColor?: string;
  unselectedColor?: string;
  size?: number;
  outerCircleStyle?: StyleProp<ViewStyle>;
  innerCircleStyle?: StyleProp<ViewStyle>;
  disabled?: boolean;
}

/** Radio button without a state of its own: set `selected` when `onSelect` is called. */
export function RadioButton({
  testID = 'radio-button',
  accessibilityLabel,
  selected = false,
  onSelect,
  selectedColor = getConceptBackgroundColor(theme),
  unselectedColor = getBlackTextColor(theme),
  size = 20,
  outerCircleStyle,
  innerCircleStyle,
  disabled = false,
}: Props) {
  const circle = (diameter: number) => ({ width: diameter, height: diameter, borderRadius: diameter / 2 });
  // Enlarges the touch area to 44 points. The negative margin keeps the layout as if the button were only its ring.
  const touchPadding = Math.max(0, (44 - size) / 2);
  return (
    <Pressable
      testID={testID}
      accessibilityRole="radio"
      accessibilityLabel={accessibilityLabel}
      aria-checked={selected}
      disabled={disabled}
      // A tap on a selected button reports false, so that a list can let the shopper take back the choice.
      onPress={() => onSelect?.(!selected)}
      style={({ pressed }) => [{ padding: touchPadding, margin: -touchPadding }, pressed && styles.pressed]}
    >
      <View
        style={[
          styles.ring,
          outerCircleStyle,
          circle(size),
          { borderColor: selected ? selectedColor : unselectedColor },
        ]}
      >
        {selected && (
          <View style={[innerCircleStyle, circle(size * 0.5), { backgroundColor: selectedColor }]} />
        )}
      </View>
    </Pressable>
  );
}

const styles = createStyles(() => ({
  pressed: { opacity: 0.7 },
  ring: { borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
}));

/** Names under which the web shop uses this code. */
export { RadioButton as CustomRadioButton };
