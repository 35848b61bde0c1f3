import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { showCartDrawer } from '../../state/page';
import { Total } from './Total';
import { useProceed } from './useProceed';

/** Below the basket, whatever is in view of it. */
export function BasketPriceSection() {
  const dispatch = useDispatch();
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.footer, { paddingBottom: 12 + bottom }]}>
      <Total
        link="Details"
        onLink={() => dispatch(showCartDrawer({ type: 'SHOW_PRICE_BREAKUP_DRAWER' }))}
        onProceed={useProceed('page')}
      />
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  footer: {
    paddingHorizontal: 16,
    paddingTop: 12,
    backgroundColor: palette.background.white,
    boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.08)',
  },
}));
