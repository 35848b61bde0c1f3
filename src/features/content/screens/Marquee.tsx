import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, useWindowDimensions } from 'react-native';
import { createStyles } from '@/ui/theme';

export interface MarqueeProps {
  /** Should be false while the shopper can't see the animation, because it would use just as much power. */
  isRunning: boolean;
  testID?: string;
  children: ReactNode;
}

/**
 * Moves its content to the left by the width of the window, and starts again. The content must repeat after this width,
 * so that the shopper doesn't notice the jump.
 */
export function Marquee({ isRunning, testID, children }: MarqueeProps) {
  const { width } = useWindowDimensions();
  const [translateX] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isRunning) return;
    // Each repetition starts at the current value. Without a reset, that is the position where the animation was
    // stopped.
    translateX.setValue(0);
    const animation = Animated.loop(
      Animated.timing(translateX, {
        toValue: -width,
        duration: 9000,
        easing: Easing.linear,
        useNativeDriver: true,
      }),
    );
    animation.start();
    return () => animation.stop();
  }, [isRunning, translateX, width]);
  return (
    <Animated.View testID={testID} style={[styles.band, { transform: [{ translateX }] }]}>
      {children}
    </Animated.View>
  );
}

const styles = createStyles(() => ({
  band: { position: 'absolute', top: 0, bottom: 0, left: 0, flexDirection: 'row' },
}));
