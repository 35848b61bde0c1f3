/** Dialog that reminds the shopper of the products in their basket. It appears only once until the app starts again. */
import { useEffect, useEffectEvent, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { CHECKOUT_BASKET_PAGE_URL } from '@/config/appConstants';
import {
  basketShowShimmer,
  setBasketReminderShown,
  wasBasketReminderShown,
} from '@/features/basket/state/page';
import { basketSummary } from '@/features/content/state/homeWidgets';
import { getConfiguration } from '@/services/configuration/configSelectors';
import { navigate } from '@/services/navigation/navigation';
import { getUserInfo } from '@/services/session/user';
import { readStoredValue } from '@/services/storage';
import { useRequest } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { BasketReminderContent } from './BasketReminderContent';

/** Returns false at first. After a delay, returns true if the shopper has a cart, which may be empty. */
function useHasCartAfterDelay() {
  const { popUpTimer: delayMs = 5000 } = useSelector(getConfiguration).abandonCartPopUp ?? {};
  const [hasCart, setHasCart] = useState(false);
  useEffect(() => {
    const checkCart = async () => {
      const cartId = await readStoredValue('_kvnub');
      setHasCart(Boolean(cartId));
    };
    const timer = setTimeout(checkCart, delayMs);
    return () => clearTimeout(timer);
  }, [delayMs]);
  return hasCart;
}

/**
 * Loads a summary of the basket after a delay, and shows the reminder if the basket contains products. The home page
 * renders this component only while no other dialog is open.
 */
export function BasketReminder() {
  const { dispatch, getState } = useStore<RootState>();
  const { uid: user = 'anonymous' } = useSelector(getUserInfo);
  const hasCart = useHasCartAfterDelay();
  const { data, error } = useRequest(basketSummary, hasCart ? { user } : undefined);
  const [isOpen, setOpen] = useState(false);
  const hasItems = hasCart && !error && (data.totalUnitCount ?? 0) > 0;
  const openReminder = useEffectEvent(() => {
    const wasAlreadyShown = wasBasketReminderShown(getState());
    if (wasAlreadyShown) return;
    dispatch(setBasketReminderShown(true));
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
        <BasketReminderContent summary={data} handleGoToCart={handleGoToCart} />
      </BottomSheet>
    )
  );
}

/** Names under which the web shop uses this code. */
export { BasketReminder as CartAbandanPopupDialog };
