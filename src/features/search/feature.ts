import { createLazyScreen } from '@/services/lazyScreen';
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
export const screens = {
  Listing: createLazyScreen(() => import('./screens/listing/Listing')),
  Search: createLazyScreen(() => import('./screens/searching/Search')),
};
