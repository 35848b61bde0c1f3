import { useEffect, useEffectEvent, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { useSignedIn } from '@/services/session/useSignedIn';
import {
  getThankYouPage,
  getThankYouPageResponse,
  orderPlaced,
  type PlacedOrder,
  resetThankYouPageState,
  thankYouPageInit,
} from '../../state/orderConfirmation';

/** "lost": the services don't tell about the order now, which doesn't make it undone. */
export type OrderStatus = 'awaited' | 'known' | 'lost' | 'retrying';

/** No bank has to be asked about these. */
const WITHOUT_BANK = ['COD_PAYMENT_MODE', 'ZERO_COST'];

interface Arrival extends PlacedOrder {
  isJustOrdered: boolean;
}

export function useArrival({ orderId, paymentMethod, isJustOrdered }: Arrival) {
  const dispatch = useDispatch();
  const isSignedIn = useSignedIn();
  const isToConfirm = !!orderId && !WITHOUT_BANK.includes(paymentMethod ?? '');
  const { data, error } = useSelector(getThankYouPageResponse);
  const [hasRetried, setRetried] = useState(false);

  const ask = () => {
    dispatch(thankYouPageInit());
    dispatch(getThankYouPage({ orderId }));
  };
  const arrive = useEffectEvent(() => {
    if (isJustOrdered) dispatch(orderPlaced({ orderId, paymentMethod }));
    return () => dispatch(resetThankYouPageState());
  });
  useEffect(() => {
    const leave = arrive();
    return () => void leave();
  }, []);

  const confirm = useEffectEvent(ask);
  const isDue = isToConfirm && isSignedIn;
  useEffect(() => {
    if (isDue) confirm();
  }, [isDue]);

  const retry = () => {
    setRetried(true);
    ask();
  };
  const isAwaited = isToConfirm && isSignedIn !== false;
  const statusWithoutOrder = () => {
    if (error) return 'lost';
    if (!isAwaited) return 'known';
    return hasRetried ? 'retrying' : 'awaited';
  };
  const status: OrderStatus = data.order ? 'known' : statusWithoutOrder();
  return { status, retry };
}
