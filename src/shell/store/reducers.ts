/** All shared state of the app: one record of slices, each owned by its feature. */

import { SESSION } from '@/config/actionTypes';
import { configReducer } from '@/services/configuration/configSelectors';
import { metaDataReducer, navReducer, routerReducer } from '@/services/navigation/routerState';
import { tokenReducer } from '@/services/session/tokenSlice';
import { plainSlice } from '@/services/slices/plainSlice';
import { combine, type Slice } from '@/services/slices/slice';
import { featureSlices } from './features';

const slices = combine({
  configReducer,
  tokenReducer,
  routerReducer,
  navReducer,
  metaDataReducer,
  /** The web shop keeps its forms here; the phone's forms keep their own state. */
  form: plainSlice({}, {}),
  ...featureSlices,
});

export type RootState = ReturnType<typeof slices>;

/** What outlives a sign-out: nothing in it depends on who the shopper is. All other slices begin anew. */
const ABOUT_NO_SHOPPER = [
  'configReducer',
  'tokenReducer',
  'routerReducer',
  'metaDataReducer',
  'deliveryLocationReducer',
  'sisPageReducer',
  'getDepartmentsReducer',
  'showDeptModelReducer',
  'getCategoryPageReducer',
  'getCmsCategoryPageReducer',
  'unbxdListingPageReducer',
  'unbxdCategoryDataReducer',
  'filterReducer',
  'emptySearchPageReducer',
  'cartAbandonSessionReducer',
  'unbxdAutoSuggestionReducer',
] as const satisfies (keyof RootState)[];

const AT_START = slices(undefined, { type: 'slices/INITIAL' });

function withoutShopper(state: RootState): RootState {
  const kept = Object.fromEntries(ABOUT_NO_SHOPPER.map((name) => [name, state[name]]));
  return { ...AT_START, ...kept };
}

export const Reducers = (): Slice<RootState> =>
  Object.assign(
    (state: RootState | undefined, action: Parameters<typeof slices>[1]) =>
      slices(state && action.type === SESSION.ENDED ? withoutShopper(state) : state, action),
    { types: slices.types },
  );
