/** Requests that the app shares with the web shop. Nothing on the phone starts them. */
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import type { RequestGroup } from '@/config/actionGroup';
import { APP_REQUEST, HOME_PAGE_REQUEST, META_DATA_REQUEST } from '@/config/actionTypes';
import { BUILD_CONCEPT } from '@/config/build';
import { ensureConfiguration } from '@/services/configuration/fetchConfiguration';
import { getErrorType, toApiFailure } from '@/services/http';
import type { MetaDataRequest } from '@/services/navigation/routerState';
import { getAnonymousToken, tokenErrorSaga } from '@/services/session/shopper';
import { watchAcrossSessions } from '@/services/workers';
import { appApi, homePageApi, metaApi } from '../api/webShopContent';

const watchContentRequest = <Query>(group: RequestGroup, ask: (query: Query) => SagaGenerator<object>) =>
  watchAcrossSessions(group.START, 'every', function* handleContent({ payload }: { payload: Query }) {
    try {
      yield* put({ type: group.FULFILLED, payload: yield* ask(payload) });
    } catch (error) {
      yield* put({ type: group.REJECTED, payload: toApiFailure(error) });
    }
  });

const TOKEN_ERRORS = ['InvalidTokenError', 'AccessDeniedError', 'InvalidGrantError'];

function* requestWithTokenRetry<Query>(ask: (query: Query, token: string) => Promise<object>, query: Query) {
  try {
    return yield* call(ask, query, yield* getAnonymousToken());
  } catch (error) {
    if (TOKEN_ERRORS.includes(getErrorType(toApiFailure(error)))) yield* tokenErrorSaga();
  }
  return yield* call(ask, query, yield* getAnonymousToken());
}

export const watchAppRequest = watchContentRequest(APP_REQUEST, () => call(appApi));
export const watchHomePage = watchContentRequest(HOME_PAGE_REQUEST, function* () {
  return yield* requestWithTokenRetry(homePageApi, yield* ensureConfiguration({ concept: BUILD_CONCEPT }));
});
export const watchMetaData = watchContentRequest(META_DATA_REQUEST, (page: MetaDataRequest) =>
  requestWithTokenRetry(metaApi, page),
);
