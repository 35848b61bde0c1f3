import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useSelector, useStore } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getCartPageEventData } from '@/services/reports/checkoutEventData';
import { logMoengageEvent } from '@/services/reports/marketing';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import type { RootState } from '@/shell/store/reducers';
import { getBasketCart } from '../../state/cart';
import type { FormattedCart } from '../../state/formattedCart';

/**
 * Returns the data of the marketing event. The marketing service expects single values if the basket contains only one
 * product, and lists with the values of all products otherwise.
 */
function getMoengageEventData({ entries, totalUnitCount, totalMrp }: FormattedCart) {
  const products = entries.flatMap((entry) => (entry.isCombo ? entry.entries : [entry]));
  const isSingle = products.length === 1;
  const toField = <Value>(values: Value[]) => (isSingle ? values[0] : values);
  // The lists leave out products without a category.
  const toCategoryField = (values: string[]) => (isSingle ? values[0] : values.filter(Boolean));
  const brands = toField(products.map(({ brand }) => `${brand}/${BUILD_CONCEPT}`));
  return {
    mo_date: new Date().toISOString().slice(0, 10),
    'Total quantity': totalUnitCount || '',
    'Total price': totalMrp,
    Currency: 'INR',
    'Product name': toField(products.map(({ name }) => name)),
    Brand: brands,
    'brand/concept': brands,
    category_name: toCategoryField(products.map(({ categories: [category] }) => category?.name ?? '')),
    mo_category_type: toCategoryField(products.map(({ categories: [category] }) => category?.code ?? '')),
    image: toField(products.map(({ images }) => images.carousel ?? '')),
  };
}

/**
 * Returns a text that identifies the basket. If the text changes, the basket is reported to analytics again.
 * Returns undefined for an empty basket, which isn't reported.
 */
function getBasketKey({ entries, totalPrice }: FormattedCart) {
  const [firstEntry] = entries;
  if (!firstEntry) return undefined;
  const firstCode = firstEntry.isCombo ? '' : firstEntry.code;
  return [entries.length, totalPrice, firstCode].join('-');
}

/** Reports each basket that the shopper sees. A basket that hasn't changed isn't reported again on the next visit. */
export function useBasketViewReports() {
  const { getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const basketKey = useSelector((state: RootState) => getBasketKey(getBasketCart(state)));
  const lastReportedKey = useRef<string>(undefined);
  const report = useEffectEvent(() => {
    if (!basketKey || basketKey === lastReportedKey.current) return;
    lastReportedKey.current = basketKey;
    const cart = getBasketCart(getState());
    logMoengageEvent('EVENT_BASKET_VIEW', getMoengageEventData(cart));
    const data = { cartItems: cart.entries, totalPrice: cart.totalPrice };
    void reportCheckoutEvent(getCartPageEventData({ data }));
  });
  useEffect(() => {
    if (isFocused) report();
  }, [isFocused, basketKey]);
}
