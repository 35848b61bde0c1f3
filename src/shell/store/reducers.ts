/** The state of the whole app. It consists of slices, each of which belongs to a feature or a service. */

import { SESSION } from '@/config/actionTypes';
import { configReducer } from '@/services/configuration/configSelectors';
import { metaDataReducer, navReducer, routerReducer } from '@/services/navigation/routerState';
import { tokenReducer } from '@/services/session/tokenSlice';
import { createSlice } from '@/services/slices/plainSlice';
import { combineSlices, type Slice } from '@/services/slices/slice';
import { featureSlices } from './features';

const reduceSlices = combineSlices({
  configReducer,
  tokenReducer,
  routerReducer,
  navReducer,
  metaDataReducer,
  /** Only the web shop uses this slice. In the app, each form keeps its own state. */
  form: createSlice({}, {}),
  ...featureSlices,
});

export type RootState = ReturnType<typeof reduceSlices>;

/** Slices that are kept after a sign-out, because they contain nothing about the shopper. All others are reset. */
const SHOPPER_INDEPENDENT_SLICES = [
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

const INITIAL_STATE = reduceSlices(undefined, { type: 'slices/INITIAL' });

function resetShopperData(state: RootState): RootState {
  const keptSlices = Object.fromEntries(SHOPPER_INDEPENDENT_SLICES.map((name) => [name, state[name]]));
  return { ...INITIAL_STATE, ...keptSlices };
}

/** Creates the root reducer. A sign-out resets the shopper's data before the slices handle the action. */
export function createRootReducer(): Slice<RootState> {
  const reduce = (state: RootState | undefined, action: Parameters<typeof reduceSlices>[1]) => {
    const isSignOut = action.type === SESSION.ENDED;
    return reduceSlices(state && isSignOut ? resetShopperData(state) : state, action);
  };
  return Object.assign(reduce, { types: reduceSlices.types });
}

/** Names under which the web shop uses this code. */
export { createRootReducer as Reducers };
