import { View, type ViewStyle } from 'react-native';
import { createStyles } from '../theme';

/** Animated with CSS, because an animation in JavaScript would update every skeleton for each frame. */
export const Shimmer = () => <View style={styles.band} />;

const sweep = {
  animationDuration: '1s',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
  // Percentages of the band's width, which is 90% of the skeleton's.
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
