import Basket from '@/features/basket/screens/page/Basket';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import SelfCheckoutBasket from './SelfCheckoutBasket';

/** Shows the online basket, or the one in a store if the route says so. */
export default function BasketPage() {
  return useIsInStore() ? <SelfCheckoutBasket /> : <Basket />;
}
