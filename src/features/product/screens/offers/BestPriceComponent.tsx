/** Says that no offer makes the price any better, and explains it on a tap. */
import { useRef, useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { signals } from '@/ui/theme/signals';
import { Layer } from '@/ui/views/Layer';

const EXPLANATION = 'Already at best price, no further discounts apply';

export function BestPriceComponent() {
  const badge = useRef<View>(null);
  /** Where the explanation stands on the screen, while it does. */
  const [place, setPlace] = useState<{ left: number; top: number }>();
  const explain = () =>
    badge.current?.measureInWindow((left, top, _width, height) => setPlace({ left, top: top + height }));
  const close = () => setPlace(undefined);
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Best price"
        accessibilityHint={EXPLANATION}
        hitSlop={12}
        onPress={explain}
        style={({ pressed }) => [styles.place, pressed && styles.pressed]}
      >
        <View ref={badge} collapsable={false} style={styles.badge}>
          <Text style={styles.text}>BEST PRICE</Text>
          <Text style={styles.mark}>!</Text>
        </View>
      </Pressable>
      {place && (
        <Layer label={EXPLANATION} onClose={close} fades>
          <Pressable style={[styles.tip, place]} onPress={close} accessible={false}>
            <View style={styles.arrow} />
            <Text style={styles.explanation}>{EXPLANATION}</Text>
          </Pressable>
        </Layer>
      )}
    </>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  place: { alignSelf: 'flex-start', marginHorizontal: 16, marginVertical: 2 },
  pressed: { opacity: 0.7 },
  badge: {
    minHeight: 22,
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: 4,
    backgroundColor: signals.good,
  },
  text: { fontFamily: typography.fontFamilyBold, fontSize: 10, color: palette.background.white },
  mark: {
    width: 14,
    borderRadius: 7,
    overflow: 'hidden',
    textAlign: 'center',
    fontFamily: typography.fontFamilyBold,
    fontSize: 10,
    lineHeight: 14,
    color: signals.good,
    backgroundColor: palette.background.white,
  },
  /** As high as the way from the badge to the arrow's tip. */
  tip: { position: 'absolute', maxWidth: 280, paddingTop: 11 },
  arrow: {
    position: 'absolute',
    top: 6,
    left: 12,
    width: 12,
    height: 12,
    backgroundColor: palette.background.white,
    transform: [{ rotate: '45deg' }],
  },
  explanation: {
    padding: 12,
    borderRadius: 8,
    overflow: 'hidden',
    ...texts.body,

    backgroundColor: palette.background.white,
  },
}));
