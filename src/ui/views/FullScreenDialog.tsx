import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '../theme';
import { Layer, type LayerProps } from './Layer';

/** A page above the screens, for a task of its own. Its header reaches below the status bar, so it pads itself. */
export function FullScreenDialog({ children, ...layer }: LayerProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Layer {...layer}>
      <View style={[styles.page, { paddingBottom: bottom }]}>{children}</View>
    </Layer>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));
