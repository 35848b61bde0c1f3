/** Shows for a few seconds why the product couldn't be added to the cart. Used beside every button that adds it. */
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { addbasketResponse } from '@/features/basket/state/addToBasket';
import { createStyles } from '@/ui/theme';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { getAddErrorType } from '../../state/chosenProduct';
import { productPageResponse } from '../../state/productPage';
import { getAddErrorMessage } from '../look/addLookItem';

const MESSAGE_DURATION_MS = 3000;

/** Responses whose error was shown for its full time. A form that opens later doesn't show the error again. */
const shownResponses = new WeakSet<object>();

/** Returns the response to the last add if it failed and the page must show why. Otherwise returns undefined. */
function useFailedResponse() {
  const { data, error, fetched } = useSelector(addbasketResponse);
  const { baseProduct = '' } = useSelector(productPageResponse).data;
  const isSoldOut = useSelector(getAddErrorType) === 'InsufficientStockError';
  const isAdded = data.statusCode === 'success' && !error;
  if (!fetched || isAdded) return undefined;

  const response = error || data;
  // Compares only the product, because the shopper may have chosen another size in the meantime.
  const isForThisProduct = response.from === 'pdp-main' && response.productCode === baseProduct;
  const wasShownInToast = response.isErrorShown;
  // A sold-out product needs no message, because its button changes to "Notify me".
  const needsMessage = isForThisProduct && !wasShownInToast && !isSoldOut;
  return needsMessage ? response : undefined;
}

export function AddToBasketError() {
  const { error } = useSelector(addbasketResponse);
  const failedResponse = useFailedResponse();
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    if (!failedResponse || shownResponses.has(failedResponse)) {
      setShown(false);
      return;
    }
    setShown(true);
    const timer = setTimeout(() => {
      shownResponses.add(failedResponse);
      setShown(false);
    }, MESSAGE_DURATION_MS);
    return () => clearTimeout(timer);
  }, [failedResponse]);
  return isShown && <AnnouncedText style={styles.failure}>{getAddErrorMessage(error)}</AnnouncedText>;
}

const styles = createStyles(({ palette, typography }) => ({
  failure: {
    padding: 12,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 14,
    textAlign: 'center',
    color: palette.common.errorIcon,
  },
}));
