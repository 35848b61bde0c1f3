import { type RouteProp, useRoute } from '@react-navigation/native';
import { getProductId } from '@/services/navigation/links';
import type { Routes } from '@/services/navigation/routes';

/** Whose page this is. */
export function useProductId() {
  const { params } = useRoute<RouteProp<Routes>>();
  return getProductId(params?.path ?? '') ?? '';
}
