import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { headerCart } from '@/features/basket/state/headerCart';
import { useRequest } from '@/services/useRequest';

const CART_QUERY = { country: runtimePageProps.country, lang: runtimePageProps.lang, concept: BUILD_CONCEPT };

/** Returns the number of items in the basket. With `onEveryVisit`, loads it whenever the screen comes into view. */
export const useBasketCount = (options: { reload: 'never' | 'onEveryVisit' }) =>
  useRequest(headerCart, CART_QUERY, options).data.totalUnitCount ?? 0;
