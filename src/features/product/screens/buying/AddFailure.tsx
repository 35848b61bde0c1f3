/** Says for a moment that the product is not in the basket, wherever the button stands that was to bring it there. */
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { addbasketResponse } from '@/features/basket/state/addToBasket';
import { createStyles } from '@/ui/theme';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { getAddError } from '../../state/chosenProduct';
import { productPageResponse } from '../../state/productPage';
import { reasonOf } from '../look/addPiece';

const STAY = 3000;

/** What has been told for its whole time: a form that opens later doesn't tell it again. */
const told = new WeakSet<object>();

export function AddFailure() {
  const { data, error, fetched } = useSelector(addbasketResponse);
  const { baseProduct = '' } = useSelector(productPageResponse).data;
  const isSoldOut = useSelector(getAddError) === 'InsufficientStockError';
  const isAdded = data.statusCode === 'success' && !error;
  // Another size may have been looked at meanwhile; another product's page says nothing of this one.
  const end = error || data;
  const isFromHere = end.from === 'pdp-main' && end.productCode === baseProduct && !end.isTold;
  // What is sold out has another button, which says enough.
  const hasFailed = fetched && isFromHere && !isAdded && !isSoldOut;
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    const isNew = hasFailed && !told.has(end);
    setShown(isNew);
    if (!isNew) return;
    const timer = setTimeout(() => {
      told.add(end);
      setShown(false);
    }, STAY);
    return () => clearTimeout(timer);
  }, [hasFailed, end]);
  return isShown && <AnnouncedText style={styles.failure}>{reasonOf(error)}</AnnouncedText>;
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
