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

/** Responses whose error was shown for its full time. A form that opens later doesn't show it again. */
const shownResults = new WeakSet<object>();

export function AddToBasketError() {
  const { data, error, fetched } = useSelector(addbasketResponse);
  const { baseProduct = '' } = useSelector(productPageResponse).data;
  const isSoldOut = useSelector(getAddErrorType) === 'InsufficientStockError';
  const isAdded = data.statusCode === 'success' && !error;
  // Compares only the product, because the shopper may have chosen another size in the meantime.
  const response = error || data;
  const isForThisProduct = response.from === 'pdp-main' && response.productCode === baseProduct;
  const wasShownInToast = response.isErrorShown;
  // A sold-out product needs no message, because its button changes to "Notify me".
  const hasFailed = fetched && isForThisProduct && !isAdded && !wasShownInToast && !isSoldOut;
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    const isNew = hasFailed && !shownResults.has(response);
    setShown(isNew);
    if (!isNew) return;
    const timer = setTimeout(() => {
      shownResults.add(response);
      setShown(false);
    }, MESSAGE_DURATION_MS);
    return () => clearTimeout(timer);
  }, [hasFailed, response]);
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
