import { call, put } from 'typed-redux-saga';
import { COMPLETE_COLLECTION_REQUEST } from '@/config/actionTypes';
import { OFFLINE_TO_ONLINE_PAGE } from '@/config/appConstants';
import { toApiFailure } from '@/services/http';
import { toRecordList } from '@/services/records';
import { requestAsShopper } from '@/services/session/shopper';
import { watch } from '@/services/workers';
import { completeCollectionApi, unbxdObjectApi as fetchLookProducts } from '../api/completeLook';
import {
  completeCollectionFailure,
  completeCollectionInit,
  completeCollectionSuccess,
  completeCollectionUnbxdSuccess,
  type LookRequest,
} from '../state/completeLook';

/** Names of the routes that show products to complete a look. */
const PAGES_WITH_LOOK = ['Product', 'buy', OFFLINE_TO_ONLINE_PAGE];

/**
 * Loads the products that complete the look of the displayed product. The backend returns their codes, and the search
 * service their data. If the shopper opens another product, the running request is cancelled.
 */
export const watchCompleteCollection = watch<LookRequest>(
  COMPLETE_COLLECTION_REQUEST.START,
  'latest',
  function* handleCompleteCollection({ payload }) {
    try {
      const hasLook = PAGES_WITH_LOOK.includes(payload.page);
      const references = hasLook ? yield* requestAsShopper(completeCollectionApi, payload) : {};
      yield* put(completeCollectionSuccess(references));
      const codes = toRecordList(references.productReferences).map(
        ({ target }) => target?.colorVariantCode || target?.code || '',
      );
      if (codes.length === 0) {
        // Clears the products of the previous look.
        yield* put(completeCollectionInit());
        return;
      }
      const products = yield* call(fetchLookProducts, codes, payload.unbxdUserId);
      yield* put(completeCollectionUnbxdSuccess(products));
    } catch (error) {
      yield* put(completeCollectionFailure(toApiFailure(error)));
    }
  },
);
