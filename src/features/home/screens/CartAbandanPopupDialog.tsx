/** Dialog that reminds the shopper of the products in their basket. It appears only once until the app starts again. */
import { useEffect, useEffectEvent, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { CHECKOUT_BASKET_PAGE_URL } from '@/config/appConstants';
import {
  basketShowShimmer,
  cartAbandonOncePerSessionAction,
  getIsCartOpen,
} from '@/features/basket/state/page';
import { basketSummary } from '@/features/content/state/homeWidgets';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import { navigate } from '@/services/navigation/navigation';
import { getUserInfo } from '@/services/session/user';
import { getKey } from '@/services/storage';
import { useRequest } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { CartAbandonPopupContent } from './CartAbandonPopupContent';

/** Returns false at first. After a delay, returns true if the shopper has a basket. */
function useIsReminderDue() {
  const { popUpTimer: delayMs = 5000 } = useSelector(getReactConfigStateSelector).abandonCartPopUp ?? {};
  const [isDue, setDue] = useState(false);
  useEffect(() => {
    const checkBasket = async () => {
      const cartId = await getKey('_kvnub');
      setDue(Boolean(cartId));
    };
    const timer = setTimeout(checkBasket, delayMs);
    return () => clearTimeout(timer);
  }, [delayMs]);
  return isDue;
}

/**
 * Loads a summary of the basket after a delay, and shows the reminder if the basket contains products. The home page
 * renders this component only while no other dialog is open.
 */
export function CartAbandanPopupDialog() {
  const { dispatch, getState } = useStore<RootState>();
  const { uid: user = 'anonymous' } = useSelector(getUserInfo);
  const isDue = useIsReminderDue();
  const { data, error } = useRequest(basketSummary, isDue ? { user } : undefined);
  const [isOpen, setOpen] = useState(false);
  const hasItems = isDue && !error && (data.totalUnitCount ?? 0) > 0;
  const openReminder = useEffectEvent(() => {
    const wasAlreadyShown = getIsCartOpen(getState());
    if (wasAlreadyShown) return;
    dispatch(cartAbandonOncePerSessionAction(true));
    setOpen(true);
  });
  useEffect(() => {
    if (hasItems) openReminder();
  }, [hasItems]);

  const close = () => setOpen(false);
  const handleGoToCart = () => {
    close();
    dispatch(basketShowShimmer());
    navigate(CHECKOUT_BASKET_PAGE_URL);
  };
  return (
    isOpen &&
    hasItems && (
      <BottomSheet title="Your basket is waiting!" onClose={close} fades>
        <CartAbandonPopupContent summary={data} handleGoToCart={handleGoToCart} />
      </BottomSheet>
    )
  );
}
