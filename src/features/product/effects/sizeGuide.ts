import { call, put } from 'typed-redux-saga';
import { SIZE_GUIDE } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { type StartAction, watchAcrossSessions } from '@/services/workers';
import { fetchSizeGuide } from '../api/sizeGuide';
import { type SizeGuideRequest, sizeGuideFailure, sizeGuideSuccess } from '../state/sizes';

/** Loads a size chart. A new request cancels the previous one. */
export const watchSizeGuide = watchAcrossSessions(
  SIZE_GUIDE.START,
  'latest',
  function* handleSizeGuide({ payload: req }: StartAction<SizeGuideRequest>) {
    try {
      const html = yield* call(fetchSizeGuide, req);
      yield* put(sizeGuideSuccess({ req, res: typeof html === 'string' ? html : '' }));
    } catch (error) {
      yield* put(sizeGuideFailure(toApiFailure(error)));
    }
  },
);
