import { useRef, useState } from 'react';
import { type GestureResponderEvent, View } from 'react-native';
import { createStyles } from '@/ui/theme';

export type Range = readonly [from: number, to: number];

interface HandleProps {
  /** Name of the handle for screen readers. */
  label: string;
  value: number;
  /** Lowest and highest value that the handle can reach: one end of the track, and the value of the other handle. */
  limits: Range;
  /** Difference between the values at both ends of the track. */
  valueSpan: number;
  /** Width of the track in points. */
  trackWidth: number;
  onMove: (value: number) => void;
  onRelease: (value: number) => void;
  testID: string;
}

/** Number of steps in which arrow keys and screen readers move a handle from one end of the track to the other. */
const STEP_COUNT = 20;
const KEY_DIRECTIONS = new Map([
  ['ArrowRight', 1],
  ['ArrowUp', 1],
  ['ArrowLeft', -1],
  ['ArrowDown', -1],
]);

/** Handle that can be dragged, and moved in steps with arrow keys or a screen reader. */
function SliderHandle({
  label,
  value,
  limits,
  valueSpan,
  trackWidth,
  onMove,
  onRelease,
  testID,
}: HandleProps) {
  const [min, max] = limits;
  const dragStart = useRef({ x: 0, value });
  const toAllowedValue = (newValue: number) => Math.min(max, Math.max(min, Math.round(newValue)));
  const getDraggedValue = ({ nativeEvent }: GestureResponderEvent) => {
    const distance = nativeEvent.pageX - dragStart.current.x;
    return toAllowedValue(dragStart.current.value + (distance * valueSpan) / trackWidth);
  };
  const moveByStep = (direction: number) =>
    onRelease(toAllowedValue(value + (direction * valueSpan) / STEP_COUNT));
  // Browsers call `onKeyDown`, but the types of `View` don't contain it. So it is passed in an object.
  const keyboardProps = {
    onKeyDown: ({ nativeEvent }: { nativeEvent: { key: string } }) => {
      const direction = KEY_DIRECTIONS.get(nativeEvent.key);
      if (direction) moveByStep(direction);
    },
  };
  return (
    <View
      testID={testID}
      style={styles.handle}
      accessible
      focusable
      tabIndex={0}
      role="slider"
      aria-label={label}
      aria-valuemin={min}
      aria-valuemax={max}
      aria-valuenow={value}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) => moveByStep(nativeEvent.actionName === 'increment' ? 1 : -1)}
      {...keyboardProps}
      onStartShouldSetResponder={() => true}
      // Keeps a scrolling page around the slider from taking over the gesture.
      onResponderTerminationRequest={() => false}
      onResponderGrant={({ nativeEvent }) => {
        dragStart.current = { x: nativeEvent.pageX, value };
      }}
      onResponderMove={(event) => onMove(getDraggedValue(event))}
      onResponderRelease={(event) => onRelease(getDraggedValue(event))}
    >
      <View style={styles.marker} />
    </View>
  );
}

interface Props {
  /** Values at the left and the right end of the track. */
  bounds: Range;
  /** Values of the two handles. */
  chosenRange: Range;
  /** Name of what the slider changes, such as "price", for screen readers. */
  label: string;
  /** Called while the shopper drags a handle. */
  onMove: (range: Range) => void;
  onRelease: (range: Range) => void;
}

/** Slider with a handle for the minimum and one for the maximum. They can meet, but not pass each other. */
export function RangeSlider({ bounds, chosenRange, label, onMove, onRelease }: Props) {
  const [trackWidth, setTrackWidth] = useState(1);
  const [min, max] = bounds;
  const [from, to] = chosenRange;
  const valueSpan = Math.max(1, max - min);
  /** Converts a difference between two values to a part of the track's width. */
  const toPercentage = (difference: number) =>
    `${(Math.min(Math.max(difference, 0), valueSpan) / valueSpan) * 100}%` as const;
  const isLeftHandleInRightHalf = from - min > valueSpan / 2;
  const track = { valueSpan, trackWidth };
  return (
    <View style={styles.track} onLayout={({ nativeEvent }) => setTrackWidth(nativeEvent.layout.width)}>
      <View style={[styles.chosen, { left: toPercentage(from - min), right: toPercentage(max - to) }]} />
      {/* If both handles are at the right end, only the left one can still move. So it must be on top of the other. */}
      <View
        style={[
          styles.handlePosition,
          { left: toPercentage(from - min), zIndex: isLeftHandleInRightHalf ? 1 : 0 },
        ]}
      >
        <SliderHandle
          {...track}
          testID="price_left_slider"
          label={`Minimum ${label}`}
          value={from}
          limits={[min, to]}
          onMove={(value) => onMove([value, to])}
          onRelease={(value) => onRelease([value, to])}
        />
      </View>
      <View style={[styles.handlePosition, { left: toPercentage(to - min) }]}>
        <SliderHandle
          {...track}
          testID="price_right_slider"
          label={`Maximum ${label}`}
          value={to}
          limits={[from, max]}
          onMove={(value) => onMove([from, value])}
          onRelease={(value) => onRelease([from, value])}
        />
      </View>
    </View>
  );
}

/** Width and height of the area around a handle that reacts to touch. */
const TOUCH_SIZE = 44;
const MARKER_SIZE = 18;
const TRACK_HEIGHT = 4;

const styles = createStyles(({ palette }) => ({
  track: {
    height: TRACK_HEIGHT,
    marginVertical: (TOUCH_SIZE - TRACK_HEIGHT) / 2,
    borderRadius: TRACK_HEIGHT / 2,
    backgroundColor: palette.common.offWhite,
  },
  chosen: { position: 'absolute', height: TRACK_HEIGHT, backgroundColor: palette.primary.main },
  handlePosition: { position: 'absolute', top: (TRACK_HEIGHT - TOUCH_SIZE) / 2 },
  handle: {
    width: TOUCH_SIZE,
    height: TOUCH_SIZE,
    marginLeft: -TOUCH_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    cursor: 'pointer',
    userSelect: 'none',
  },
  marker: {
    width: MARKER_SIZE,
    height: MARKER_SIZE,
    borderRadius: MARKER_SIZE / 2,
    backgroundColor: palette.primary.main,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.3)',
  },
}));
