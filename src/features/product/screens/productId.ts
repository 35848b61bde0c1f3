import { type RouteProp, useRoute } from '@react-navigation/native';
import type { Routes } from '@/services/navigation/routes';

/** Whose page this is: what stands in its path between the first "/p/" and the query. */
export function useProductId() {
  const { params } = useRoute<RouteProp<Routes>>();
  return params?.path?.split('/p/')[1]?.split('?')[0] ?? '';
}
