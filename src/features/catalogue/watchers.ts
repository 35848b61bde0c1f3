import { watchAllFav, watchFav } from './effects/favouriteCodes';
import { watchUnbxdRecommendations } from './effects/recommendations';

export const watchers = [watchAllFav, watchFav, watchUnbxdRecommendations];
