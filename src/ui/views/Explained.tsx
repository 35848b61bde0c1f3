import { type ReactNode, useRef, useState } from 'react';
import { Pressable, type StyleProp, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { createStyles } from '../theme';
import { HelpMark } from './HelpMark';
import { Layer } from './Layer';

interface Props {
  /** What needs explaining, as small as it likes to be. Without it, a question mark stands beside what does. */
  children?: ReactNode;
  explanation: ReactNode;
  /** What a screen reader calls the explanation. */
  label: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  explanationTestID?: string;
}

interface Place {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
}

/** A tap on it shows the explanation on its more spacious sides, the next tap anywhere puts it away. */
export function Explained({ children, explanation, label, style, testID, explanationTestID }: Props) {
  const view = useRef<View>(null);
  const window = useWindowDimensions();
  /** On the screen. */
  const [place, setPlace] = useState<Place>();
  const explain = () =>
    view.current?.measureInWindow((left, top, width, height) =>
      setPlace({
        ...(left < window.width / 2 ? { left } : { right: window.width - left - width }),
        ...(top < window.height / 2 ? { top: top + height } : { bottom: window.height - top }),
      }),
    );
  const close = () => setPlace(undefined);
  const maxWidth = Math.min(300, window.width - (place?.left ?? place?.right ?? 0) - 16);
  return (
    <>
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={children ? undefined : label}
        accessibilityHint={label}
        onPress={explain}
        style={({ pressed }) => [styles.place, pressed && styles.pressed]}
      >
        <View ref={view} collapsable={false} style={style}>
          {children ?? <HelpMark />}
        </View>
      </Pressable>
      {place && (
        <Layer label={label} onClose={close} fades>
          <Pressable
            style={[styles.tip, place, { maxWidth }]}
            onPress={close}
            accessible={false}
            tabIndex={-1}
          >
            <View
              style={[
                styles.arrow,
                place.left === undefined ? styles.atRight : styles.atLeft,
                place.top === undefined ? styles.down : styles.up,
              ]}
            />
            <View testID={explanationTestID} style={styles.box}>
              {explanation}
            </View>
          </Pressable>
        </Layer>
      )}
    </>
  );
}

const styles = createStyles(({ palette }) => ({
  /** As easy to hit as a button, and no larger for what stands around it. */
  place: { alignSelf: 'flex-start', padding: 13, margin: -13 },
  pressed: { opacity: 0.6 },
  /** Keeps off what it explains as far as the arrow reaches. */
  tip: { position: 'absolute', paddingVertical: 11 },
  up: { top: 6 },
  down: { bottom: 6 },
  atLeft: { left: 12 },
  atRight: { right: 12 },
  arrow: {
    position: 'absolute',
    width: 12,
    height: 12,
    backgroundColor: palette.background.white,
    transform: [{ rotate: '45deg' }],
  },
  box: { padding: 16, gap: 8, borderRadius: 8, backgroundColor: palette.background.white },
}));
