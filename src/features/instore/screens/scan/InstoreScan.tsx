/** For shoppers who pay in the store by themselves: what they scan goes into their basket there. */
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { Text } from 'react-native';
import { useSelector } from 'react-redux';
import { AlertManager } from '@/services/alerts/alertManager';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { leaveScreen } from '@/services/navigation/leaveScreen';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { useRequest, useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { CountBadge, formatBasketLabel } from '@/ui/views/CountBadge';
import { IconButton } from '@/ui/views/IconButton';
import { TextLink } from '@/ui/views/TextLink';
import {
  hasLastScanFailed,
  INSTORE_SCAN_FAILED,
  instoreEntryCount,
  isItemBeingAdded,
  itemSearch,
} from '../../state/scanIntoCart';
import { StoreDetails } from '../StoreDetails';
import { ScannerGuideLayout } from './ScannerGuide';
import { ScanPage } from './ScanPage';

const ERROR_MESSAGES = {
  scanned: INSTORE_SCAN_FAILED,
  typed: 'Unable to identify the barcode, please try again later',
};

/** A tag is looked up first, then what it hangs on goes into the basket. */
function useAddScannedItem() {
  const { isAwaited, fetched, send, forget } = useSubmit(itemSearch);
  const isOnItsWay = useSelector(isItemBeingAdded);
  const isLost = useSelector(hasLastScanFailed);
  const isAnswered = fetched && !isOnItsWay;
  return {
    isSearching: isAwaited || (fetched && isOnItsWay),
    isRefused: isAnswered && isLost,
    isAdded: isAnswered && !isLost,
    look: (barcode: string) => send({ barcode }),
    forget,
  };
}

function InstoreScannerGuide({ count, onBasket }: { count: number; onBasket: () => void }) {
  const { showFreebiesMessageOnScannerPage, freebiesMessageOnScannerPage } =
    useSelector(getReactConfigStateSelector).selfCheckout ?? {};
  return (
    <ScannerGuideLayout way={count > 0 && <TextLink label="GO TO BASKET" onPress={onBasket} />}>
      {count > 0 ? (
        <>
          <Text style={styles.text}>Keep scanning for more products to add</Text>
          <Text style={styles.strong}>OR</Text>
          <Text style={styles.text}>Go to your basket by clicking on the button above</Text>
        </>
      ) : (
        <>
          <Text style={styles.text}>Please scan the barcode on the product label to add it to your cart</Text>
          {showFreebiesMessageOnScannerPage && (
            <Text style={styles.freebies}>{freebiesMessageOnScannerPage}</Text>
          )}
        </>
      )}
    </ScannerGuideLayout>
  );
}

export function InstoreScan() {
  const navigation = useNavigation<ScreenNavigation>();
  const count = useRequest(instoreEntryCount, {}).data.totalUnitCount ?? 0;
  const { isSearching, isRefused, isAdded, look, forget } = useAddScannedItem();
  const goToBasket = () => leaveScreen(navigation);

  useEffect(() => {
    if (isAdded) AlertManager.showFavouriteAddBasketMessage();
  }, [isAdded]);

  return (
    <ScanPage
      onCode={look}
      isSearching={isSearching}
      problem={isRefused ? ERROR_MESSAGES : undefined}
      onForget={forget}
      isDone={isAdded}
      hasScanned={count > 0}
      basket={
        <IconButton icon="basket" label={formatBasketLabel(count)} onPress={goToBasket}>
          <CountBadge count={count} />
        </IconButton>
      }
      place={<StoreDetails />}
      guide={<InstoreScannerGuide count={count} onBasket={goToBasket} />}
    />
  );
}

const styles = createStyles(({ texts }) => ({
  text: texts.body,
  strong: texts.strong,
  freebies: { ...texts.strong, color: statusColors.caution },
}));
