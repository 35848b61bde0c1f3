import { watchGetProfile } from './effects/profile';

export const watchers = [watchGetProfile];
