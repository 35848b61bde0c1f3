import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '../theme';

interface Props {
  testID?: string;
  children: ReactNode;
}

/** Stays below a page while it scrolls. */
export function FootBar({ testID, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View testID={testID} style={[styles.bar, { paddingBottom: 12 + bottom }]}>
      {children}
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  bar: {
    paddingHorizontal: 16,
    paddingTop: 12,
    backgroundColor: palette.background.white,
    boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.08)',
  },
}));
