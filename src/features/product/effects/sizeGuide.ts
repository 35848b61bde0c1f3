import { call, put } from 'typed-redux-saga';
import { SIZE_GUIDE } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { type StartAction, watchAcrossSessions } from '@/services/workers';
import { sizeGuide } from '../api/sizeGuide';
import { type SizeGuideRequest, sizeGuideFailure, sizeGuideSuccess } from '../state/sizes';

/** The chart of the guide that was opened last. */
export const watchSizeGuide = watchAcrossSessions(
  SIZE_GUIDE.START,
  'latest',
  function* handleSizeGuide({ payload: req }: StartAction<SizeGuideRequest>) {
    try {
      const answer = yield* call(sizeGuide, req);
      yield* put(sizeGuideSuccess({ req, res: typeof answer === 'string' ? answer : '' }));
    } catch (error) {
      yield* put(sizeGuideFailure(toApiFailure(error)));
    }
  },
);
