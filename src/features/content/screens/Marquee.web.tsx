import { View, type ViewStyle } from 'react-native';
import { createStyles } from '@/ui/theme';
import type { MarqueeProps } from './Marquee';

/** Left to the browser, which needs no script for it. */
export const Marquee = ({ isRunning, testID, children }: MarqueeProps) => (
  <View testID={testID} style={[styles.band, isRunning && styles.running]}>
    {children}
  </View>
);

const run = {
  animationDuration: '9s',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'linear',
  // The band is two windows wide.
  animationKeyframes: [{ '0%': { transform: 'translateX(0)' }, '100%': { transform: 'translateX(-50%)' } }],
};

const styles = createStyles(() => ({
  band: { position: 'absolute', top: 0, bottom: 0, left: 0, flexDirection: 'row' },
  running: run as ViewStyle,
}));
