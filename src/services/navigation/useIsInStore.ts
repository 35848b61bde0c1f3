import { type RouteProp, useRoute } from '@react-navigation/native';
import type { Routes } from './routes';

/** Returns whether the page belongs to a purchase in a store, where the shopper scans products and pays in the app. */
export const useIsInStore = () => !!useRoute<RouteProp<Routes>>().params?.query?.iS;
