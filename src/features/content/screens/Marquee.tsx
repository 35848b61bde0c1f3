import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, useWindowDimensions } from 'react-native';
import { createStyles } from '@/ui/theme';

export interface MarqueeProps {
  /** Set this to false while the animation is out of view. Otherwise, it would use as much power as a visible one. */
  isRunning: boolean;
  testID?: string;
  children: ReactNode;
}

/**
 * Moves its content to the left by the width of the window, again and again. The content must look the same after this
 * distance, so that the shopper doesn't notice when it jumps back.
 */
export function Marquee({ isRunning, testID, children }: MarqueeProps) {
  const { width } = useWindowDimensions();
  const [translateX] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isRunning) return;
    // Each repetition starts at the value that is set now. Without a reset, this is where the animation was stopped.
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
