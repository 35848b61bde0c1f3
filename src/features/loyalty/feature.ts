import { watchLandingPage } from './effects/landingPage';
import { landingPageReducer } from './state/landingPage';

export const slices = { landingPageReducer };
export const watchers = [watchLandingPage];
