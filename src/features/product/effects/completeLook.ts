import { call, put } from 'typed-redux-saga';
import { COMPLETE_COLLECTION_REQUEST } from '@/config/actionTypes';
import { OFFLINE_TO_ONLINE_PAGE } from '@/config/appConstants';
import { toApiFailure } from '@/services/http';
import { toRecordList } from '@/services/records';
import { requestAsShopper } from '@/services/session/shopper';
import { watch } from '@/services/workers';
import { completeCollectionApi, unbxdObjectApi } from '../api/completeLook';
import {
  completeCollectionFailure,
  completeCollectionInit,
  completeCollectionSuccess,
  completeCollectionUnbxdSuccess,
  type LookRequest,
} from '../state/completeLook';

/** The routes that show a look. */
const PAGES_WITH_LOOK = ['Product', 'buy', OFFLINE_TO_ONLINE_PAGE];

/** The newest request only: the look belongs to the product on show. */
export const watchCompleteCollection = watch<LookRequest>(
  COMPLETE_COLLECTION_REQUEST.START,
  'latest',
  function* handleCompleteCollection({ payload }) {
    try {
      const hasLook = PAGES_WITH_LOOK.includes(payload.page);
      const answer = hasLook ? yield* requestAsShopper(completeCollectionApi, payload) : {};
      yield* put(completeCollectionSuccess(answer));
      const codes = toRecordList(answer.productReferences).map(
        ({ target }) => target?.colorVariantCode || target?.code || '',
      );
      if (codes.length === 0) yield* put(completeCollectionInit());
      else {
        yield* put(completeCollectionUnbxdSuccess(yield* call(unbxdObjectApi, codes, payload.unbxdUserId)));
      }
    } catch (error) {
      yield* put(completeCollectionFailure(toApiFailure(error)));
    }
  },
);
