import { watchEmptySearchPage } from './effects/emptySearchPage';
import { unbxdListingPageSaga, watchUnbxdCategoryData } from './effects/listing';
import { watchChatGptQuery, watchChatGptUnbxd, watchSmartSearchQuestionnaire } from './effects/smartSearch';
import { watchUnbxdAutoSuggestion } from './effects/suggestions';

export const watchers = [
  unbxdListingPageSaga,
  watchUnbxdCategoryData,
  watchUnbxdAutoSuggestion,
  watchEmptySearchPage,
  watchChatGptQuery,
  watchChatGptUnbxd,
  watchSmartSearchQuestionnaire,
];
