/** Counts each look at a basket, and each basket that it becomes meanwhile. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getCartPageEventData } from '@/services/reports/checkoutEventData';
import { logMoengageEvent } from '@/services/reports/marketing';
import { newCheckoutEventTracker } from '@/services/reports/shopping';
import type { RootState } from '@/shell/store/reducers';
import { getCartData } from '../../state/cart';
import type { FormattedCart } from '../../state/formattedCart';

/** One product is described by texts, several by lists. */
function getMoengageEventData({ entries, totalUnitCount, totalMrp }: FormattedCart) {
  const products = entries.flatMap((entry) => (entry.isCombo ? entry.entries : [entry]));
  const all = <Value>(values: Value[]) => (products.length === 1 ? values[0] : values);
  const known = (values: string[]) => all(products.length === 1 ? values : values.filter(Boolean));
  const brands = all(products.map(({ brand }) => `${brand}/${BUILD_CONCEPT}`));
  return {
    mo_date: new Date().toISOString().slice(0, 10),
    'Total quantity': totalUnitCount || '',
    'Total price': totalMrp,
    Currency: 'INR',
    'Product name': all(products.map(({ name }) => name)),
    Brand: brands,
    'brand/concept': brands,
    category_name: known(products.map(({ categories: [category] }) => category?.name ?? '')),
    mo_category_type: known(products.map(({ categories: [category] }) => category?.code ?? '')),
    image: all(products.map(({ images }) => images.carousel ?? '')),
  };
}

/** Baskets that are alike in this count as one. */
function getBasketSignature({ entries, totalPrice }: FormattedCart) {
  const [first] = entries;
  return first && [entries.length, totalPrice, first.isCombo ? '' : first.code].join('-');
}

export function useBasketViewReports() {
  const { getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const signature = useSelector((state: RootState) => getBasketSignature(getCartData(state)));
  const last = useRef<string>(undefined);
  const report = useEffectEvent(() => {
    if (!signature || signature === last.current) return;
    last.current = signature;
    const cart = getCartData(getState());
    logMoengageEvent('EVENT_BASKET_VIEW', getMoengageEventData(cart));
    const data = { cartItems: cart.entries, totalPrice: cart.totalPrice };
    void newCheckoutEventTracker(getCartPageEventData({ data }));
  });
  useEffect(() => {
    if (isFocused) report();
  }, [isFocused, signature]);
}
