import type { ReactNode } from 'react';
import { View, type ViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isAndroid } from '@/services/apiUtils';
import { createStyles } from '../theme';
import { ControlGrowth, TIGHT_GROWTH } from '../theme/growth';
import { useKeyboardHandler } from './useKeyboardHandler';

/** Stays below a page while it scrolls. On Android it would stand above the keyboard, where fields need the room. */
export function Foot({ style, ...props }: ViewProps) {
  const isCramped = useKeyboardHandler(isAndroid()) !== undefined;
  return (
    <ControlGrowth value={TIGHT_GROWTH}>
      <View {...props} style={[style, isCramped && styles.hidden]} />
    </ControlGrowth>
  );
}

interface Props {
  testID?: string;
  children: ReactNode;
}

export function FootBar({ testID, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Foot testID={testID} style={[styles.bar, { paddingBottom: 12 + bottom }]}>
      {children}
    </Foot>
  );
}

const styles = createStyles(({ palette }) => ({
  hidden: { display: 'none' },
  bar: {
    paddingHorizontal: 16,
    paddingTop: 12,
    backgroundColor: palette.background.white,
    boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.08)',
  },
}));
