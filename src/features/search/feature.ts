import { lazyScreen } from '@/services/lazyScreen';
import { watchEmptySearchPage } from './effects/emptySearchPage';
import { unbxdListingPageSaga, watchUnbxdCategoryData } from './effects/listing';
import { watchChatGptQuery, watchChatGptUnbxd, watchSmartSearchQuestionnaire } from './effects/smartSearch';
import { watchUnbxdAutoSuggestion } from './effects/suggestions';
import { emptySearchPageReducer } from './state/emptySearchPage';
import { filterReducer } from './state/filter';
import { unbxdCategoryDataReducer, unbxdListingPageReducer } from './state/listing';
import {
  chatGptQueryReducer,
  chatGptUnbxdReducer,
  smartSearchQuestionnaireReducer,
} from './state/smartSearch';
import { searchDialogReducer, unbxdAutoSuggestionReducer } from './state/suggestions';

export const slices = {
  smartSearchQuestionnaireReducer,
  filterReducer,
  emptySearchPageReducer,
  searchDialogReducer,
  chatGptQueryReducer,
  chatGptUnbxdReducer,
  unbxdAutoSuggestionReducer,
  unbxdCategoryDataReducer,
  unbxdListingPageReducer,
};
export const watchers = [
  unbxdListingPageSaga,
  watchUnbxdCategoryData,
  watchUnbxdAutoSuggestion,
  watchEmptySearchPage,
  watchChatGptQuery,
  watchChatGptUnbxd,
  watchSmartSearchQuestionnaire,
];
export const screens = {
  Listing: lazyScreen(() => import('./screens/listing/Listing')),
  Search: lazyScreen(() => import('./screens/searching/Search')),
};
