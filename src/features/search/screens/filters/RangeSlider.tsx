import { useRef, useState } from 'react';
import { type GestureResponderEvent, View } from 'react-native';
import { createStyles } from '@/ui/theme';

export type Range = readonly [from: number, to: number];

interface HandleProps {
  /** What a screen reader calls it. */
  label: string;
  value: number;
  /** The end of the track on one side, the other handle on the other. */
  limits: Range;
  /** The whole track, in the value's unit and in points. */
  span: number;
  width: number;
  onMove: (value: number) => void;
  onRelease: (value: number) => void;
  testID: string;
}

/** Keys and screen readers move a handle by a twentieth of the track. */
const STEP_COUNT = 20;
const KEY_DIRECTIONS = new Map([
  ['ArrowRight', 1],
  ['ArrowUp', 1],
  ['ArrowLeft', -1],
  ['ArrowDown', -1],
]);

function Handle({ label, value, limits, span, width, onMove, onRelease, testID }: HandleProps) {
  const [least, most] = limits;
  const grip = useRef({ x: 0, value });
  const within = (wanted: number) => Math.min(most, Math.max(least, Math.round(wanted)));
  const valueAt = ({ nativeEvent }: GestureResponderEvent) =>
    within(grip.current.value + ((nativeEvent.pageX - grip.current.x) * span) / width);
  const step = (direction: number) => onRelease(within(value + (direction * span) / STEP_COUNT));
  const keyboard = {
    onKeyDown: ({ nativeEvent }: { nativeEvent: { key: string } }) => {
      const direction = KEY_DIRECTIONS.get(nativeEvent.key);
      if (direction) step(direction);
    },
  };
  return (
    <View
      testID={testID}
      style={styles.reach}
      accessible
      focusable
      tabIndex={0}
      role="slider"
      aria-label={label}
      aria-valuemin={least}
      aria-valuemax={most}
      aria-valuenow={value}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? 1 : -1)}
      {...keyboard}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={({ nativeEvent }) => {
        grip.current = { x: nativeEvent.pageX, value };
      }}
      onResponderMove={(event) => onMove(valueAt(event))}
      onResponderRelease={(event) => onRelease(valueAt(event))}
    >
      <View style={styles.marker} />
    </View>
  );
}

interface Props {
  bounds: Range;
  range: Range;
  /** What the range is of. */
  label: string;
  onMove: (range: Range) => void;
  onRelease: (range: Range) => void;
}

/** Two handles on a track. They may meet, but not pass each other. */
export function RangeSlider({ bounds, range, label, onMove, onRelease }: Props) {
  const [width, setWidth] = useState(1);
  const [least, most] = bounds;
  const [from, to] = range;
  const span = Math.max(1, most - least);
  const placeOf = (value: number) => `${(Math.min(Math.max(value - least, 0), span) / span) * 100}%` as const;
  const track = { span, width };
  return (
    <View style={styles.track} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <View style={[styles.chosen, { left: placeOf(from), right: placeOf(most - to + least) }]} />
      {/* Where they meet, the handle that has room to move lies on top. */}
      <View style={[styles.place, { left: placeOf(from), zIndex: from - least > span / 2 ? 1 : 0 }]}>
        <Handle
          {...track}
          testID="price_left_slider"
          label={`Minimum ${label}`}
          value={from}
          limits={[least, to]}
          onMove={(value) => onMove([value, to])}
          onRelease={(value) => onRelease([value, to])}
        />
      </View>
      <View style={[styles.place, { left: placeOf(to) }]}>
        <Handle
          {...track}
          testID="price_right_slider"
          label={`Maximum ${label}`}
          value={to}
          limits={[from, most]}
          onMove={(value) => onMove([from, value])}
          onRelease={(value) => onRelease([from, value])}
        />
      </View>
    </View>
  );
}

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
  place: { position: 'absolute', top: (TRACK_HEIGHT - TOUCH_SIZE) / 2 },
  reach: {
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
