import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '../theme';
import { Layer, type LayerProps } from './Layer';

/** As high as what it holds, up to nearly the whole screen. */
export function BottomSheet({ children, ...layer }: LayerProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Layer {...layer}>
      <View style={[styles.sheet, { paddingBottom: bottom }]}>
        <View style={styles.puller} />
        <ScrollView keyboardShouldPersistTaps="handled">{children}</ScrollView>
      </View>
    </Layer>
  );
}

const styles = createStyles(({ palette }) => ({
  sheet: {
    maxHeight: '90%',
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    backgroundColor: palette.background.white,
  },
  puller: {
    alignSelf: 'center',
    width: 60,
    height: 4,
    marginTop: 12,
    marginBottom: 8,
    borderRadius: 2,
    backgroundColor: palette.common.lightSage,
  },
}));
