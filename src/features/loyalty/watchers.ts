import { watchLandingPage } from './effects/landingPage';

export const watchers = [watchLandingPage];
