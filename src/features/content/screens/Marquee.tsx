import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, useWindowDimensions } from 'react-native';
import { createStyles } from '@/ui/theme';

export interface MarqueeProps {
  /** A band that nobody sees costs as much as one in view. */
  isRunning: boolean;
  testID?: string;
  children: ReactNode;
}

/** Runs one window's width to the left, again and again. What it holds must look the same after each. */
export function Marquee({ isRunning, testID, children }: MarqueeProps) {
  const { width } = useWindowDimensions();
  const [translateX] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isRunning) return;
    // Each round begins where the first did, which mustn't be where the band was stopped.
    translateX.setValue(0);
    const run = Animated.loop(
      Animated.timing(translateX, {
        toValue: -width,
        duration: 9000,
        easing: Easing.linear,
        useNativeDriver: true,
      }),
    );
    run.start();
    return () => run.stop();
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
