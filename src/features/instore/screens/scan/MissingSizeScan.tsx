/** For shoppers who miss their size in a store: a tag's barcode opens the product's page. */
import { useState } from 'react';
import { useDispatch } from 'react-redux';
import { SOMETHING_WENT_WRONG_TRY_LATER } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { isTemporaryFailure } from '@/services/http';
import { formEncodedUrl } from '@/services/navigation/links';
import { navigate } from '@/services/navigation/navigation';
import { newGaEventTracker } from '@/services/reports';
import { useSubmit } from '@/services/useRequest';
import { productLookup, resetProductCodeData } from '../../state/scan';
import { ScannerGuide } from './ScannerGuide';
import { ScanPage } from './ScanPage';

const UNKNOWN_BARCODE_MESSAGE =
  'This is either an invalid barcode or a store exclusive product. Please try with a different product or reach out to the store staff for help';
const UNKNOWN_BARCODE_ERROR = { scanned: UNKNOWN_BARCODE_MESSAGE, typed: UNKNOWN_BARCODE_MESSAGE };
const TEMPORARY_ERROR = {
  scanned: SOMETHING_WENT_WRONG_TRY_LATER,
  typed: SOMETHING_WENT_WRONG_TRY_LATER,
  mayRepeat: true,
};

const reportScanEvent = (eventAction: string, eventLabel = '') =>
  void newGaEventTracker(
    { eventName: 'missingSizes', eventCategory: 'Missing Sizes', eventAction, eventLabel },
    'missingSizeEvent',
  );

export function MissingSizeScan() {
  const dispatch = useDispatch();
  const [wasTyped, setWasTyped] = useState(false);
  const { fetching, fetched, data, error, send } = useSubmit(productLookup, () => {
    if (!wasTyped) reportScanEvent(product ? 'Scan Successful' : 'Scan Unsuccessful');
    if (product) navigate(formEncodedUrl(product, prefixUrl));
  });
  const product = data.url || (data.code && `/p/${data.code}`);
  const problem = error && isTemporaryFailure(error) ? TEMPORARY_ERROR : UNKNOWN_BARCODE_ERROR;

  const { country, lang, prefixUrl } = runtimePageProps;
  const look = (barcode: string, isTyped: boolean) => {
    setWasTyped(isTyped);
    if (isTyped) reportScanEvent('Manual Barcode', barcode);
    send({ country, lang, concept: BUILD_CONCEPT, barcode });
  };

  return (
    <ScanPage
      onCode={look}
      isSearching={fetching}
      problem={fetched && !product ? problem : undefined}
      onForget={() => dispatch(resetProductCodeData())}
      guide={<ScannerGuide />}
    />
  );
}
