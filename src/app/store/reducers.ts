/** All shared state of the app: one record of slices, each owned by its feature. */
import { combine } from '@/app/slice';
import { configReducer } from '../configuration/configSelectors';
import { metaDataReducer, navReducer, routerReducer } from '../navigation/routerState';
import { plainSlice } from '../plainState';
import { tokenReducer } from '../session/tokenSlice';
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
