import { View, type ViewStyle } from 'react-native';
import { createStyles } from '@/ui/theme';
import type { MarqueeProps } from './Marquee';

/** Same as `Marquee` on phones, but with a CSS animation, which runs without JavaScript. */
export const Marquee = ({ isRunning, testID, children }: MarqueeProps) => (
  <View testID={testID} style={[styles.band, isRunning && styles.running]}>
    {children}
  </View>
);

const animation = {
  animationDuration: '9s',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'linear',
  // The content is twice as wide as the window, so -50% moves it by the width of the window.
  animationKeyframes: [{ '0%': { transform: 'translateX(0)' }, '100%': { transform: 'translateX(-50%)' } }],
};

const styles = createStyles(() => ({
  band: { position: 'absolute', top: 0, bottom: 0, left: 0, flexDirection: 'row' },
  running: animation as ViewStyle,
}));
