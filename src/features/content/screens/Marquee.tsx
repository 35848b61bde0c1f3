import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, useWindowDimensions } from 'react-native';
import { createStyles } from '@/ui/theme';

export interface MarqueeProps {
  /** Whether the content moves. Pass false while it's out of view, because the animation would still use power. */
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
    // Reset the position, because an animation that was stopped halfway would otherwise start again from there.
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
