import { View, type ViewStyle } from 'react-native';
import { createStyles } from '../theme';

/** Left to the browser: an animation of our own would draw every skeleton anew for each frame. */
export const Shimmer = () => <View style={styles.band} />;

const sweep = {
  animationDuration: '1s',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
  // In shares of the band, which is 0.9 times as wide as its skeleton.
  animationKeyframes: [
    { '0%': { transform: 'translateX(-111%)' }, '100%': { transform: 'translateX(122%)' } },
  ],
};

const styles = createStyles(() => ({
  band: {
    width: '90%',
    height: '100%',
    backgroundColor: 'rgba(0, 0, 0, 0.01)',
    ...(sweep as ViewStyle),
  },
}));
