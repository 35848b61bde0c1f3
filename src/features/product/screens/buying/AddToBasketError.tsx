import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { getAddToBasketState } from '@/features/basket/state/addToBasket';
import { createStyles } from '@/ui/theme';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { getChosenProductErrorType } from '../../state/chosenProduct';
import { getProductPageResponse } from '../../state/productPage';
import { getAddToCartErrorMessage } from '../look/addLookProduct';

const MESSAGE_DURATION_MS = 3000;

/** Responses whose error was already shown for its full time. */
const shownResponses = new WeakSet<object>();

/** Returns the response if the last attempt to add this product has failed and the page must show why. */
function useErrorResponseToShow() {
  const { data, error, fetched } = useSelector(getAddToBasketState);
  const { baseProduct = '' } = useSelector(getProductPageResponse).data;
  const isSoldOut = useSelector(getChosenProductErrorType) === 'InsufficientStockError';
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

/** Shows for a few seconds why the product couldn't be added to the cart. Used beside every button that adds it. */
export function AddToBasketError() {
  const { error } = useSelector(getAddToBasketState);
  const errorResponse = useErrorResponseToShow();
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    if (!errorResponse || shownResponses.has(errorResponse)) {
      setShown(false);
      return;
    }
    setShown(true);
    const timer = setTimeout(() => {
      // Otherwise, a form that opens later would show the same error again beside its own button.
      shownResponses.add(errorResponse);
      setShown(false);
    }, MESSAGE_DURATION_MS);
    return () => clearTimeout(timer);
  }, [errorResponse]);
  return isShown && <AnnouncedText style={styles.failure}>{getAddToCartErrorMessage(error)}</AnnouncedText>;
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
