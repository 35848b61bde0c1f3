/** Scanner in a store with self-checkout. It adds the scanned products to the basket. */
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { Text } from 'react-native';
import { useSelector } from 'react-redux';
import { AlertManager } from '@/services/alerts/alertManager';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { leaveScreen } from '@/services/navigation/leaveScreen';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { useRequest, useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { CountBadge, formatBasketLabel } from '@/ui/views/CountBadge';
import { IconButton } from '@/ui/views/IconButton';
import { TextButton } from '@/ui/views/TextButton';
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

/** Searches for the product with a barcode, and then adds it to the basket. */
function useAddScannedItem() {
  // The search also adds the product, because a worker waits for its result.
  const { isSubmitting, fetched: hasSearched, send: searchAndAddItem, clearResponse } = useSubmit(itemSearch);
  const isBeingAdded = useSelector(isItemBeingAdded);
  const hasFailed = useSelector(hasLastScanFailed);
  const isFinished = hasSearched && !isBeingAdded;
  return {
    // Without `hasSearched`, a product from an earlier visit of the scanner would count too if it is still being added.
    isSearching: isSubmitting || (hasSearched && isBeingAdded),
    hasFailed: isFinished && hasFailed,
    isAdded: isFinished && !hasFailed,
    addItem: (barcode: string) => searchAndAddItem({ barcode }),
    clearResult: clearResponse,
  };
}

interface GuideProps {
  productCount: number;
  onBasketPress: () => void;
}

function InstoreScannerGuide({ productCount, onBasketPress }: GuideProps) {
  const { showFreebiesMessageOnScannerPage, freebiesMessageOnScannerPage } =
    useSelector(getConfiguration).selfCheckout ?? {};
  const hasProducts = productCount > 0;
  return (
    <ScannerGuideLayout link={hasProducts && <TextButton label="GO TO BASKET" onPress={onBasketPress} />}>
      {hasProducts ? (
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
  const productCount = useRequest(instoreEntryCount, {}).data.totalUnitCount ?? 0;
  const { isSearching, hasFailed, isAdded, addItem, clearResult } = useAddScannedItem();
  const goToBasket = () => leaveScreen(navigation);

  useEffect(() => {
    // In spite of its name, this message isn't only for favourites.
    if (isAdded) AlertManager.showFavouriteAddBasketMessage();
  }, [isAdded]);

  return (
    <ScanPage
      onBarcode={addItem}
      isSearching={isSearching}
      error={hasFailed ? ERROR_MESSAGES : undefined}
      onClearResult={clearResult}
      isAdded={isAdded}
      hasProducts={productCount > 0}
      basketButton={
        <IconButton icon="basket" label={formatBasketLabel(productCount)} onPress={goToBasket}>
          <CountBadge count={productCount} />
        </IconButton>
      }
      storeDetails={<StoreDetails />}
      guide={<InstoreScannerGuide productCount={productCount} onBasketPress={goToBasket} />}
    />
  );
}

const styles = createStyles(({ texts }) => ({
  text: texts.body,
  strong: texts.strong,
  freebies: { ...texts.strong, color: statusColors.caution },
}));
