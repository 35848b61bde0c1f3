import { type ReactNode, useRef, useState } from 'react';
import { Pressable, type StyleProp, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { createStyles } from '../theme';
import { HelpIcon } from './HelpIcon';
import { Overlay } from './Overlay';

interface Props {
  /** Content of the button. Without it, the button shows a question mark. */
  children?: ReactNode;
  explanation: ReactNode;
  /** Name of the explanation for screen readers. */
  label: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  explanationTestID?: string;
}

interface TooltipPosition {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
}

/**
 * Positions a tooltip beside a view, on the side with more space. Pass `anchor` as the view's ref, and `position` to
 * `Tooltip`. `position` is only set between the calls of `show` and `hide`.
 */
export function useTooltip() {
  const anchor = useRef<View>(null);
  // In a wide browser window, the app is a column in the middle. These are the dimensions of the column.
  const { width: appWidth, height: appHeight } = useWindowDimensions();
  const [position, setPosition] = useState<TooltipPosition>();
  const show = () =>
    // `left` and `top` are the distances from the app's edges, not from those of the browser window.
    anchor.current?.measure((_x, _y, width, height, left, top) => {
      const isInLeftHalf = left + width / 2 <= appWidth / 2;
      const isInUpperHalf = top < appHeight / 2;
      setPosition({
        ...(isInLeftHalf ? { left } : { right: appWidth - left - width }),
        ...(isInUpperHalf ? { top: top + height } : { bottom: appHeight - top }),
      });
    });
  return { anchor, position, show, hide: () => setPosition(undefined) };
}

interface TooltipProps {
  /** Name for screen readers. */
  label: string;
  /** Where the tooltip is shown on the screen, from `useTooltip`. */
  position: TooltipPosition;
  onClose: () => void;
  testID?: string;
  children: ReactNode;
}

const MAX_TOOLTIP_WIDTH = 300;
const SCREEN_MARGIN = 16;

/** Tooltip with an arrow, above the dimmed page. A tap anywhere closes it. */
export function Tooltip({ label, position, onClose, testID, children }: TooltipProps) {
  const { width } = useWindowDimensions();
  const availableWidth = width - (position.left ?? position.right ?? 0) - SCREEN_MARGIN;
  const maxWidth = Math.min(MAX_TOOLTIP_WIDTH, availableWidth);
  return (
    <Overlay label={label} onClose={onClose} fades>
      <Pressable
        style={[styles.tooltip, position, { maxWidth }]}
        onPress={onClose}
        accessible={false}
        tabIndex={-1}
      >
        <View
          style={[
            styles.arrow,
            position.left === undefined ? styles.arrowRight : styles.arrowLeft,
            position.top === undefined ? styles.arrowDown : styles.arrowUp,
          ]}
        />
        <View testID={testID} style={styles.box}>
          {children}
        </View>
      </Pressable>
    </Overlay>
  );
}

/** Button that shows an explanation in a tooltip. */
export function ExplanationButton({ children, explanation, label, style, testID, explanationTestID }: Props) {
  const { anchor, position, show, hide } = useTooltip();
  return (
    <>
      <Pressable
        testID={testID}
        accessibilityRole="button"
        // Screen readers read out the children instead, if there are any, and then the hint.
        accessibilityLabel={children ? undefined : label}
        accessibilityHint={label}
        onPress={show}
        style={({ pressed }) => [styles.touchArea, pressed && styles.pressed]}
      >
        <View ref={anchor} collapsable={false} style={style}>
          {children ?? <HelpIcon />}
        </View>
      </Pressable>
      {position && (
        <Tooltip label={label} position={position} onClose={hide} testID={explanationTestID}>
          {explanation}
        </Tooltip>
      )}
    </>
  );
}

const styles = createStyles(({ palette }) => ({
  /** Enlarges the touch area. The negative margin keeps the layout around it as it was. */
  touchArea: { alignSelf: 'flex-start', padding: 13, margin: -13 },
  pressed: { opacity: 0.6 },
  /** The padding leaves space for the arrow. */
  tooltip: { position: 'absolute', paddingVertical: 11 },
  arrowUp: { top: 6 },
  arrowDown: { bottom: 6 },
  arrowLeft: { left: 12 },
  arrowRight: { right: 12 },
  arrow: {
    position: 'absolute',
    width: 12,
    height: 12,
    backgroundColor: palette.background.white,
    transform: [{ rotate: '45deg' }],
  },
  box: { padding: 16, gap: 8, borderRadius: 8, backgroundColor: palette.background.white },
}));
