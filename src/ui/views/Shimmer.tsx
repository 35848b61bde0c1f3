import { useEffect, useState } from 'react';
import { Animated, Dimensions } from 'react-native';
import { createStyles } from '../theme';

/** A band that runs through a skeleton from left to right, again and again. */
export function Shimmer({ width }: { width: number | string }) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const sweep = Animated.loop(
      Animated.timing(progress, { toValue: 1, duration: 1000, useNativeDriver: true }),
    );
    sweep.start();
    return () => sweep.stop();
  }, [progress]);

  // A share of an unknown width: far enough for any.
  const way = typeof width === 'number' ? width : Dimensions.get('window').width;
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [-way, way * 1.1] });
  return <Animated.View style={[styles.band, { transform: [{ translateX }] }]} />;
}

const styles = createStyles(() => ({
  band: { width: '90%', height: '100%', backgroundColor: 'rgba(0, 0, 0, 0.01)' },
}));
