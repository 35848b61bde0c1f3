import { watchGetAllUserFavouriteRequest, watchRemoveUserFavRequest } from './effects/favouritesPage';
import { watchGetProfile } from './effects/profile';

export const watchers = [watchGetAllUserFavouriteRequest, watchRemoveUserFavRequest, watchGetProfile];
