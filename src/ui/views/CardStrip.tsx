import { Children, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { AccessibilityInfo, type NativeScrollEvent, ScrollView, Text, View } from 'react-native';
import { createStyles } from '../theme';
import { useIsPageFocused } from '../useIsPageFocused';
import { IconButton } from './IconButton';

const GAP = 16;
/** Without a word of scrolling for so long, it has come to rest. */
const REST = 120;

interface Props {
  /** The cards, each as wide as told. */
  children: ReactNode;
  cardWidth: number;
  /** How long a card stays in front before the next one follows by itself, in milliseconds. */
  interval?: number;
  testID?: string;
  /** Below the cards: which of them is in front, and the ways to its neighbours. */
  paging?: {
    /** What a screen reader calls a card. */
    name: string;
    testID?: string;
    countTestID?: string;
    previousTestID?: string;
    nextTestID?: string;
  };
}

/** Cards side by side, narrower than the screen. They come to rest with one of them in front. */
export function CardStrip({ children, cardWidth, interval, testID, paging }: Props) {
  const strip = useRef<ScrollView>(null);
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [current, setCurrent] = useState(0);
  const [isHeld, setHeld] = useState(false);
  const isInFront = useIsPageFocused();
  const count = Children.count(children);
  const step = cardWidth + GAP;

  /** Beyond either end it goes on at the other. */
  function turn(by: 1 | -1) {
    const next = (current + by + count) % count;
    setCurrent(next);
    strip.current?.scrollTo({ x: next * step });
  }
  const turnByItself = useEffectEvent(async () => {
    if (isInFront() && !(await AccessibilityInfo.isReduceMotionEnabled())) turn(1);
  });
  // A card that the shopper went to, or holds on to, has its whole time before it.
  useEffect(() => {
    if (!interval || count < 2 || isHeld) return;
    const timer = setInterval(turnByItself, interval);
    return () => clearInterval(timer);
  }, [interval, count, isHeld, current]);

  /** Only once it rests: until then, a second tap on an arrow counts from where the first one leads. */
  function follow({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) {
    const isAtEnd = contentOffset.x + layoutMeasurement.width > contentSize.width - 1;
    clearTimeout(rest.current);
    rest.current = setTimeout(setCurrent, REST, isAtEnd ? count - 1 : Math.round(contentOffset.x / step));
  }

  return (
    <>
      <ScrollView
        ref={strip}
        testID={testID}
        horizontal
        keyboardShouldPersistTaps="handled"
        // Browsers know the first of the two, and phones prefer the second.
        pagingEnabled
        snapToInterval={step}
        decelerationRate={0.9}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => follow(nativeEvent)}
        onTouchStart={() => setHeld(true)}
        onTouchEnd={() => setHeld(false)}
        onTouchCancel={() => setHeld(false)}
        contentContainerStyle={styles.cards}
      >
        {Children.map(children, (card) => (
          <View style={[styles.place, { width: step }]}>{card}</View>
        ))}
      </ScrollView>
      {paging && count > 1 && (
        <View testID={paging.testID} style={styles.paging}>
          <Text
            testID={paging.countTestID}
            style={styles.count}
          >{`${Math.min(current + 1, count)}/${count}`}</Text>
          <View style={styles.backwards}>
            <IconButton
              icon="chevron"
              label={`Previous ${paging.name}`}
              testID={paging.previousTestID}
              onPress={() => turn(-1)}
            />
          </View>
          <IconButton
            icon="chevron"
            label={`Next ${paging.name}`}
            testID={paging.nextTestID}
            onPress={() => turn(1)}
          />
        </View>
      )}
    </>
  );
}

const styles = createStyles(({ texts }) => ({
  cards: { paddingRight: GAP },
  place: { flexGrow: 1, paddingLeft: GAP },
  paging: { paddingRight: 8, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  count: texts.strong,
  backwards: { transform: [{ scaleX: -1 }] },
}));
