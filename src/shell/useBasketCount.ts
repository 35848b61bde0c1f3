import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { headerCart } from '@/features/basket/state/headerCart';
import { useRequest } from '@/services/useRequest';

const CART_QUERY = { country: runtimePageProps.country, lang: runtimePageProps.lang, concept: BUILD_CONCEPT };

/**
 * Returns the number of items for the basket icons. With `onVisit`, it is updated whenever the screen comes into view.
 */
export const useBasketCount = (reload: 'never' | 'onVisit') =>
  useRequest(headerCart, CART_QUERY, reload).data.totalUnitCount ?? 0;
