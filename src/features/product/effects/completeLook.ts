import { call, put } from 'typed-redux-saga';
import { COMPLETE_COLLECTION_REQUEST } from '@/config/actionTypes';
import { OFFLINE_TO_ONLINE_PAGE } from '@/config/appConstants';
import { toApiFailure } from '@/services/http';
import { toRecordList } from '@/services/records';
import { requestAsShopper } from '@/services/session/shopper';
import { watch } from '@/services/workers';
import { fetchLookProducts, fetchLookReferences } from '../api/completeLook';
import {
  type LookRequest,
  lookProductsFailure,
  lookProductsInit,
  lookProductsSuccess,
  lookReferencesSuccess,
} from '../state/completeLook';

/** Names of the routes that show products to complete a look. */
const PAGES_WITH_LOOK = ['Product', 'buy', OFFLINE_TO_ONLINE_PAGE];

/**
 * Loads the products that complete the look of the displayed product. The backend returns their codes, and the search
 * service their data. If the shopper opens another product, the running request is cancelled.
 */
export const watchLookProducts = watch<LookRequest>(
  COMPLETE_COLLECTION_REQUEST.START,
  'latest',
  function* handleCompleteCollection({ payload }) {
    try {
      const hasLook = PAGES_WITH_LOOK.includes(payload.page);
      const references = hasLook ? yield* requestAsShopper(fetchLookReferences, payload) : {};
      yield* put(lookReferencesSuccess(references));
      const codes = toRecordList(references.productReferences).map(
        ({ target }) => target?.colorVariantCode || target?.code || '',
      );
      if (codes.length === 0) {
        // Clears the products of the previous look.
        yield* put(lookProductsInit());
        return;
      }
      const products = yield* call(fetchLookProducts, codes, payload.unbxdUserId);
      yield* put(lookProductsSuccess(products));
    } catch (error) {
      yield* put(lookProductsFailure(toApiFailure(error)));
    }
  },
);

/** Names under which the web shop uses this code. */
export { watchLookProducts as watchCompleteCollection };
