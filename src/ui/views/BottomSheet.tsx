import type { ReactNode } from 'react';
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '../theme';
import { Layer, type LayerProps } from './Layer';
import { LayerScroll } from './LayerScroll';

interface SheetProps {
  style: StyleProp<ViewStyle>;
  /** For a tap on the grip. */
  onClose?: () => void;
  pullerTestID?: string;
  children: ReactNode;
}

/** The ground of whatever comes up from the lower edge. */
export function Sheet({ style, onClose, pullerTestID, children }: SheetProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.sheet, { paddingBottom: bottom }, style]}>
      <Pressable
        testID={pullerTestID && `${pullerTestID}_container`}
        style={styles.grip}
        onPress={onClose}
        accessible={false}
        tabIndex={-1}
      >
        <View testID={pullerTestID} style={styles.puller} />
      </Pressable>
      {children}
    </View>
  );
}

interface BottomSheetProps extends LayerProps, Pick<SheetProps, 'pullerTestID'> {
  /** Stays below what scrolls. */
  foot?: ReactNode;
}

/** As high as what it holds, up to most of the screen. */
export const BottomSheet = ({ children, foot, pullerTestID, ...layer }: BottomSheetProps) => (
  <Layer {...layer}>
    <Sheet style={styles.fitting} onClose={layer.onClose} pullerTestID={pullerTestID}>
      <LayerScroll>{children}</LayerScroll>
      {foot}
    </Sheet>
  </Layer>
);

const styles = createStyles(({ palette }) => ({
  sheet: {
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    backgroundColor: palette.background.white,
  },
  fitting: { maxHeight: '80%' },
  grip: { alignItems: 'center', paddingTop: 12, paddingBottom: 8 },
  puller: { width: 60, height: 4, borderRadius: 2, backgroundColor: palette.common.lightSage },
}));
