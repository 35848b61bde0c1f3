import { watchAllFav, watchFav } from './effects/favouriteCodes';
import { watchRecentlyViewed } from './effects/recentlyViewed';
import { watchUnbxdRecommendations } from './effects/recommendations';

export const watchers = [watchAllFav, watchFav, watchUnbxdRecommendations, watchRecentlyViewed];
