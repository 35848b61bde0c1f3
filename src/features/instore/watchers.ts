import { watchGetProductCode } from './effects/scan';

export const watchers = [watchGetProductCode];
