import { View, type ViewStyle } from 'react-native';
import { createStyles } from '../theme';

/** Faint band that moves across a skeleton. CSS moves it: JavaScript would update every skeleton for each frame. */
export const Shimmer = () => <View style={styles.band} />;

const sweep = {
  animationDuration: '1s',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
  // These are percentages of the band's width, which is 90% of the skeleton's width.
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
