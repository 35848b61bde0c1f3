import { useEffect, useState } from 'react';
import { Animated, Dimensions } from 'react-native';
import { createStyles } from '../theme';

/** Faint band that moves across a skeleton from left to right, again and again. */
export function Shimmer({ width }: { width: number | string }) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const sweep = Animated.loop(
      Animated.timing(progress, { toValue: 1, duration: 1000, useNativeDriver: true }),
    );
    sweep.start();
    return () => sweep.stop();
  }, [progress]);

  // If the width is a percentage, the window's width is used, which is always far enough.
  const distance = typeof width === 'number' ? width : Dimensions.get('window').width;
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [-distance, distance * 1.1] });
  return <Animated.View style={[styles.band, { transform: [{ translateX }] }]} />;
}

const styles = createStyles(() => ({
  band: { width: '90%', height: '100%', backgroundColor: 'rgba(0, 0, 0, 0.01)' },
}));
