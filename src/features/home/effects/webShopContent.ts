/**
 * Loads content that only the web shop shows. The app never dispatches these actions. The code is here because the web
 * shop uses the same actions and the same state.
 */
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import { APP_REQUEST, HOME_PAGE_REQUEST, META_DATA_REQUEST } from '@/config/actionTypes';
import { BUILD_CONCEPT } from '@/config/build';
import type { RequestActionTypes } from '@/config/createActionTypes';
import { waitForConfiguration } from '@/services/configuration/fetchConfiguration';
import { getErrorType, toApiFailure } from '@/services/http';
import type { MetaDataRequest } from '@/services/navigation/routerState';
import { getOrRequestAnonymousToken, renewRejectedToken } from '@/services/session/shopper';
import { watchAcrossSessions } from '@/services/workers';
import { fetchMetaData, fetchPrelandingPage, fetchWebShopNavigation } from '../api/webShopContent';

/**
 * Returns a watcher that fetches content, and stores the content or the error. A sign-in or sign-out doesn't cancel the
 * request, because the content is the same for all shoppers.
 */
const watchContentRequest = <Query>(
  actionTypes: RequestActionTypes,
  fetchContent: (query: Query) => SagaGenerator<object>,
) =>
  watchAcrossSessions(actionTypes.START, 'every', function* handleContent({ payload }: { payload: Query }) {
    try {
      const content = yield* fetchContent(payload);
      yield* put({ type: actionTypes.FULFILLED, payload: content });
    } catch (error) {
      yield* put({ type: actionTypes.REJECTED, payload: toApiFailure(error) });
    }
  });

const TOKEN_ERRORS = ['InvalidTokenError', 'AccessDeniedError', 'InvalidGrantError'];

/** Sends the request, and retries it once after any error. If the token was rejected, gets a new one first. */
function* requestWithRetryOnAnyError<Query>(
  sendRequest: (query: Query, token: string) => Promise<object>,
  query: Query,
) {
  try {
    return yield* call(sendRequest, query, yield* getOrRequestAnonymousToken());
  } catch (error) {
    const isTokenRejected = TOKEN_ERRORS.includes(getErrorType(toApiFailure(error)));
    if (isTokenRejected) yield* renewRejectedToken();
  }
  return yield* call(sendRequest, query, yield* getOrRequestAnonymousToken());
}

export const watchAppRequest = watchContentRequest(APP_REQUEST, () => call(fetchWebShopNavigation));
export const watchHomePage = watchContentRequest(HOME_PAGE_REQUEST, function* () {
  const configuration = yield* waitForConfiguration({ concept: BUILD_CONCEPT });
  return yield* requestWithRetryOnAnyError(fetchPrelandingPage, configuration);
});
export const watchMetaData = watchContentRequest(META_DATA_REQUEST, (page: MetaDataRequest) =>
  requestWithRetryOnAnyError(fetchMetaData, page),
);
