import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '../theme';
import { Overlay, type OverlayProps } from './Overlay';

/** Dialog that covers the whole screen. Its content must leave space for the status bar itself. */
export function FullScreenDialog({ children, ...overlayProps }: OverlayProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Overlay {...overlayProps}>
      <View style={[styles.page, { paddingBottom: bottom }]}>{children}</View>
    </Overlay>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));
