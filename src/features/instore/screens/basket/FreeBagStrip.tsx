import { useEffect, useState } from 'react';
import { Animated, Easing, Platform, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { Icon } from '@/ui/views/Icon';

const STRIPE_WIDTH = 10;
/** Width of a stripe and the gap after it, after which the pattern repeats. */
const PATTERN_WIDTH = 2 * STRIPE_WIDTH;
const ANIMATION_DURATION_MS = 15000;

/**
 * Moving background of the strip. It moves by whole patterns, so that the first and the last frame look the same and the
 * animation repeats without a visible jump.
 */
function MovingStripes() {
  const { width } = useWindowDimensions();
  const [progress] = useState(() => new Animated.Value(0));
  const patternsInWindow = Math.ceil(width / PATTERN_WIDTH);
  const distance = patternsInWindow * PATTERN_WIDTH;
  // The stripes outside the window move into it.
  const stripeCount = 2 * patternsInWindow;
  useEffect(() => {
    const animation = Animated.loop(
      Animated.timing(progress, {
        toValue: 1,
        duration: ANIMATION_DURATION_MS,
        easing: Easing.linear,
        useNativeDriver: Platform.OS !== 'web',
      }),
    );
    animation.start();
    return () => animation.stop();
  }, [progress]);
  const translateX = progress.interpolate({
    inputRange: [0, 1],
    outputRange: [-distance, 0],
  });
  return (
    <Animated.View style={[styles.stripes, { transform: [{ translateX }] }]}>
      {Array.from({ length: stripeCount }, (_, index) => (
        <View key={index} style={styles.stripe} />
      ))}
    </Animated.View>
  );
}

export const FreeBagStrip = () => (
  <View style={styles.strip}>
    <MovingStripes />
    <Icon name="gift" color="#FFFFFF" />
    <Text style={styles.text}>Get a carry bag free with this purchase</Text>
  </View>
);

const styles = createStyles(({ texts }) => ({
  strip: {
    height: 50,
    overflow: 'hidden',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    backgroundColor: statusColors.good,
  },
  stripes: { ...StyleSheet.absoluteFill, right: undefined, flexDirection: 'row', gap: STRIPE_WIDTH },
  stripe: {
    width: STRIPE_WIDTH,
    marginVertical: -10,
    backgroundColor: 'rgba(0, 0, 0, 0.12)',
    transform: [{ skewX: '-20deg' }],
  },
  text: { ...texts.strong, flexShrink: 1, color: '#FFFFFF' },
}));
