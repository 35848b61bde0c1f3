/**
 * Scanner that opens the page of the scanned product. Shoppers who can't find their size in a store can order it there.
 */
import { useState } from 'react';
import { useDispatch } from 'react-redux';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { isTemporaryFailure } from '@/services/http';
import { addPathPrefix } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { reportAnalyticsEvent } from '@/services/reports';
import { useSubmit } from '@/services/useRequest';
import { type BarcodeLookupResult, productLookup, resetProductCodeData } from '../../state/barcodeLookup';
import { ScannerGuide } from './ScannerGuide';
import { ScanPage } from './ScanPage';

const UNKNOWN_BARCODE_MESSAGE =
  'This is either an invalid barcode or a store exclusive product. Please try with a different product or reach out to the store staff for help';
const UNKNOWN_BARCODE_ERROR = { scanned: UNKNOWN_BARCODE_MESSAGE, typed: UNKNOWN_BARCODE_MESSAGE };
const TEMPORARY_ERROR = {
  scanned: SOMETHING_WENT_WRONG_TRY_LATER,
  typed: SOMETHING_WENT_WRONG_TRY_LATER,
  canRetry: true,
};

const getProductPath = ({ url, code }: BarcodeLookupResult) => url || (code && `/p/${code}`);

const reportScanEvent = (eventAction: string, eventLabel = '') =>
  void reportAnalyticsEvent(
    { eventName: 'missingSizes', eventCategory: 'Missing Sizes', eventAction, eventLabel },
    'missingSizeEvent',
  );

export function ProductLookupScan() {
  const dispatch = useDispatch();
  const { country, lang, prefixUrl } = runtimePageProps;
  const [wasTyped, setWasTyped] = useState(false);
  const { fetching, fetched, data, error, send } = useSubmit(productLookup, (response) => {
    const productPath = getProductPath(response.data);
    if (!wasTyped) reportScanEvent(productPath ? 'Scan Successful' : 'Scan Unsuccessful');
    if (productPath) navigate(addPathPrefix(productPath, prefixUrl));
  });
  const hasFailed = fetched && !getProductPath(data);
  const canRetry = error && isTemporaryFailure(error);

  const searchProduct = (barcode: string, { isTyped }: { isTyped: boolean }) => {
    setWasTyped(isTyped);
    if (isTyped) reportScanEvent('Manual Barcode', barcode);
    send({ country, lang, concept: BUILD_CONCEPT, barcode });
  };

  const searchError = canRetry ? TEMPORARY_ERROR : UNKNOWN_BARCODE_ERROR;
  return (
    <ScanPage
      onBarcode={searchProduct}
      isSearching={fetching}
      error={hasFailed ? searchError : undefined}
      onClearResult={() => dispatch(resetProductCodeData())}
      guide={<ScannerGuide />}
    />
  );
}
