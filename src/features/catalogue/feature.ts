import { favReducer, userFavReducer } from './state/favouriteCodes';
import {
  customersAlsoViewedReducer,
  recentlyViewedReducer,
  unbxdRecommendationReducer,
  youMayAlsoLikeReducer,
} from './state/recommendations';

export const slices = {
  favReducer,
  userFavReducer,
  customersAlsoViewedReducer,
  recentlyViewedReducer,
  unbxdRecommendationReducer,
  youMayAlsoLikeReducer,
};
