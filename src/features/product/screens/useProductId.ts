import { type RouteProp, useRoute } from '@react-navigation/native';
import { getProductId } from '@/services/navigation/links';
import type { Routes } from '@/services/navigation/routes';

/** Returns the product code from the path of the current page. Returns an empty text on pages without a product. */
export function useProductId() {
  const { params } = useRoute<RouteProp<Routes>>();
  return getProductId(params?.path ?? '') ?? '';
}
