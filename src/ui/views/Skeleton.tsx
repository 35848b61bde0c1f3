import { type StyleProp, View, type ViewStyle } from 'react-native';
import { createStyles } from '../theme';
import { Shimmer } from './Shimmer';

interface Props {
  variant?: 'rect' | 'circle';
  width?: number | `${number}%`;
  height?: number | `${number}%`;
  style?: StyleProp<ViewStyle>;
}

/** Grey shape that is shown in place of content that is still loading. */
export function Skeleton({ variant = 'rect', width = 50, height = 50, style }: Props) {
  const circleRadius = typeof width === 'number' ? width / 2 : '50%';
  return (
    <View
      style={[styles.block, { width, height }, variant === 'circle' && { borderRadius: circleRadius }, style]}
    >
      <Shimmer width={width} />
    </View>
  );
}

const styles = createStyles(() => ({
  block: { overflow: 'hidden', borderRadius: 4, backgroundColor: 'rgba(0, 0, 0, 0.11)' },
}));
