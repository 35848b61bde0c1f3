import { watchFavouriteChange, watchFavouriteCodes } from './effects/favouriteCodes';
import { watchRecentlyViewed } from './effects/recentlyViewed';
import { watchUnbxdRecommendations } from './effects/recommendations';

export const watchers = [
  watchFavouriteCodes,
  watchFavouriteChange,
  watchUnbxdRecommendations,
  watchRecentlyViewed,
];
