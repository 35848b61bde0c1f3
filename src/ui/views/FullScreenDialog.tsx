import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '../theme';
import { Overlay, type OverlayProps } from './Overlay';

/** A page above the screens, for a task of its own. Its header reaches below the status bar, so it pads itself. */
export function FullScreenDialog({ children, ...layer }: OverlayProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Overlay {...layer}>
      <View style={[styles.page, { paddingBottom: bottom }]}>{children}</View>
    </Overlay>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));
