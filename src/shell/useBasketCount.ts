import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { headerCart } from '@/features/basket/state/headerCart';
import { useRequest } from '@/services/useRequest';

const SHOP = { country: runtimePageProps.country, lang: runtimePageProps.lang, concept: BUILD_CONCEPT };

/** For the marks on basket icons. `visit` counts anew at each return to the screen. */
export const useBasketCount = (anew: 'never' | 'visit') =>
  useRequest(headerCart, SHOP, anew).data.totalUnitCount ?? 0;
