/** All shared state of the app: one record of slices, each owned by its feature. */

import { configReducer } from '@/services/configuration/configSelectors';
import { metaDataReducer, navReducer, routerReducer } from '@/services/navigation/routerState';
import { tokenReducer } from '@/services/session/tokenSlice';
import { plainSlice } from '@/services/slices/plainSlice';
import { combine } from '@/services/slices/slice';
import { featureSlices } from './features';

export const Reducers = () =>
  combine({
    configReducer,
    tokenReducer,
    routerReducer,
    navReducer,
    metaDataReducer,
    /** The web shop keeps its forms here; the phone's forms keep their own state. */
    form: plainSlice({}, {}),
    ...featureSlices,
  });

export type RootState = ReturnType<ReturnType<typeof Reducers>>;
