import { Children, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { AccessibilityInfo, type NativeScrollEvent, ScrollView, Text, View } from 'react-native';
import { usePageFocusCheck } from '../pageFocus';
import { createStyles } from '../theme';
import { IconButton } from './IconButton';

const CARD_GAP = 16;
/** If there is no scroll event for this long, scrolling has ended. */
const SCROLL_END_DELAY_MS = 120;

interface Props {
  /** The cards. Each must be as wide as `cardWidth`. */
  children: ReactNode;
  cardWidth: number;
  /** Time in milliseconds until the next card is shown automatically. Without it, only the shopper changes the card. */
  interval?: number;
  testID?: string;
  /** Adds a counter and arrow buttons below the cards. */
  paging?: {
    /** What screen readers call a card, for example "offer". */
    name: string;
    testID?: string;
    countTestID?: string;
    previousTestID?: string;
    nextTestID?: string;
  };
}

/** Row of cards that are narrower than the screen. It scrolls card by card. */
export function CardStrip({ children, cardWidth, interval, testID, paging }: Props) {
  const scrollView = useRef<ScrollView>(null);
  const scrollEndTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [currentIndex, setCurrentIndex] = useState(0);
  const [isTouched, setTouched] = useState(false);
  const isPageFocused = usePageFocusCheck();
  const count = Children.count(children);
  const cardDistance = cardWidth + CARD_GAP;

  /** Shows the next or previous card. After the last card comes the first. */
  function changeCard(offset: 1 | -1) {
    const newIndex = (currentIndex + offset + count) % count;
    setCurrentIndex(newIndex);
    scrollView.current?.scrollTo({ x: newIndex * cardDistance });
  }
  const showNextAutomatically = useEffectEvent(async () => {
    if (isPageFocused() && !(await AccessibilityInfo.isReduceMotionEnabled())) changeCard(1);
  });
  // The timer starts again when the card changes or the shopper lets go, so that each card is shown for its full time.
  useEffect(() => {
    if (!interval || count < 2 || isTouched) return;
    const timer = setInterval(showNextAutomatically, interval);
    return () => clearInterval(timer);
  }, [interval, count, isTouched, currentIndex]);

  /**
   * Updates the current card, but only when scrolling has ended. Otherwise, a second tap on an arrow while the row still
   * scrolls would begin at a card in between, not at the one that the first tap leads to.
   */
  function handleScroll({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) {
    const isAtEnd = contentOffset.x + layoutMeasurement.width > contentSize.width - 1;
    const index = isAtEnd ? count - 1 : Math.round(contentOffset.x / cardDistance);
    clearTimeout(scrollEndTimer.current);
    scrollEndTimer.current = setTimeout(() => setCurrentIndex(index), SCROLL_END_DELAY_MS);
  }

  return (
    <>
      <ScrollView
        ref={scrollView}
        testID={testID}
        horizontal
        keyboardShouldPersistTaps="handled"
        // Browsers support only `pagingEnabled`, and phones prefer `snapToInterval`.
        pagingEnabled
        snapToInterval={cardDistance}
        decelerationRate={0.9}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => handleScroll(nativeEvent)}
        onTouchStart={() => setTouched(true)}
        onTouchEnd={() => setTouched(false)}
        onTouchCancel={() => setTouched(false)}
        contentContainerStyle={styles.cards}
      >
        {Children.map(children, (card) => (
          <View style={[styles.card, { width: cardDistance }]}>{card}</View>
        ))}
      </ScrollView>
      {paging && count > 1 && (
        <View testID={paging.testID} style={styles.paging}>
          <Text
            testID={paging.countTestID}
            style={styles.count}
          >{`${Math.min(currentIndex + 1, count)}/${count}`}</Text>
          <View style={styles.mirrored}>
            <IconButton
              icon="chevron"
              label={`Previous ${paging.name}`}
              testID={paging.previousTestID}
              onPress={() => changeCard(-1)}
            />
          </View>
          <IconButton
            icon="chevron"
            label={`Next ${paging.name}`}
            testID={paging.nextTestID}
            onPress={() => changeCard(1)}
          />
        </View>
      )}
    </>
  );
}

const styles = createStyles(({ texts }) => ({
  cards: { paddingRight: CARD_GAP },
  card: { flexGrow: 1, paddingLeft: CARD_GAP },
  paging: { paddingRight: 8, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  count: texts.strong,
  mirrored: { transform: [{ scaleX: -1 }] },
}));
