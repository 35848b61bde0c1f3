import { watchEmptySearchPage } from './effects/emptySearchPage';
import { watchListingCategory, watchListingPage } from './effects/listing';
import {
  watchSmartSearchGroup,
  watchSmartSearchQuestion,
  watchSmartSearchQuestionnaire,
} from './effects/smartSearch';
import { watchSearchSuggestions } from './effects/suggestions';

export const watchers = [
  watchListingPage,
  watchListingCategory,
  watchSearchSuggestions,
  watchEmptySearchPage,
  watchSmartSearchQuestion,
  watchSmartSearchGroup,
  watchSmartSearchQuestionnaire,
];
