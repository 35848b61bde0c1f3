/** Sends requests with the shopper's access token, and replaces the token when the backend rejects it. */
import type { Task } from 'redux-saga';
import { call, join, put, race, type SagaGenerator, select, spawn, take } from 'typed-redux-saga';
import { LOGOUT_API, SESSION_EXPIRED } from '@/config/actionTypes';
import { GUEST_USER } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { logFailure } from '@/platform/log';
import { AlertManager } from '../alerts/alertManager';
import { ApiError, getErrorType, toApiFailure } from '../http';
import { openOnlyHomePage } from '../navigation/navigation';
import { readStoredValue, storeValue } from '../storage';
import { delayWhileAwake } from '../withTimeout';
import { getTokenResponse, type TokenServiceResponse } from './tokenSlice';
import { createConnectionError, requestAnonymousToken, requestRenewedToken, tokenSuccess } from './tokens';
import { readUserStatus, type UserStatus } from './userStatus';

export interface Shopper {
  status: UserStatus;
  /** The access token of a signed-in shopper, or the anonymous token of a guest. */
  token: string;
  /** URL segment that identifies the shopper in requests. */
  user: 'anonymous' | 'current';
}

const TOKEN_ERRORS = ['InvalidTokenError', 'AccessDeniedError', 'InvalidGrantError', 'AccessDeniedException'];

/** Returns true if the backend responded that the token is invalid. */
export const isTokenError = (error: unknown) => TOKEN_ERRORS.includes(getErrorType(toApiFailure(error)));

/** Returns true for a token error and for any other response with the status 401, which some services send instead. */
export const isTokenErrorOr401 = (error: unknown) =>
  isTokenError(error) || toApiFailure(error).status === 401;

/** After this time, new callers send a request of their own, because the running one may never get a response. */
const SHARED_REQUEST_TIMEOUT_MS = 20000;

/**
 * Returns a saga that requests a token. If such a request is already running, the saga waits for its response instead
 * of sending another one, because a new token may make the previous one invalid. It then ignores its own `query`,
 * because all callers need the same token.
 */
function createSharedTokenRequest<Query>(requestToken: (query: Query) => Promise<TokenServiceResponse>) {
  let runningRequest: Promise<TokenServiceResponse> | undefined;

  /** Stops sharing the request with new callers when it has ended or takes too long. */
  function* forgetWhenDone(request: Promise<TokenServiceResponse>): SagaGenerator<void> {
    try {
      yield* race([call(() => request), delayWhileAwake(SHARED_REQUEST_TIMEOUT_MS)]);
    } catch {
      // Ignore the error here, because the callers that share the request get it and handle it.
    }
    if (runningRequest === request) runningRequest = undefined;
  }

  return function* requestSharedToken(query: Query): SagaGenerator<TokenServiceResponse> {
    const sharedRequest = runningRequest;
    if (sharedRequest) return yield* call(() => sharedRequest);
    const newRequest = requestToken(query);
    runningRequest = newRequest;
    yield* spawn(forgetWhenDone, newRequest);
    return yield* call(() => newRequest);
  };
}

const requestSharedAnonymousToken = createSharedTokenRequest(requestAnonymousToken);

/**
 * Renews the access token and stores it. Storing belongs to the shared request: callers get the response when the token
 * is stored. Otherwise, they could read the old token from the storage and renew it again.
 */
const renewAndStoreToken = createSharedTokenRequest(async (query: { refreshToken: string }) => {
  const response = await requestRenewedToken(query);
  const newToken = response?.access_token;
  // Never store an empty token. With it, the shopper would be neither signed in nor a guest.
  if (!newToken) return response;
  // If the shopper has signed out meanwhile, don't store the token, because it would sign them in again.
  const isSameSession = (await readStoredValue('loggedIn_refresh_token')) === query.refreshToken;
  if (isSameSession) await storeValue('loggedIn_access_token', newToken);
  return response;
});

/** Requests a new anonymous token, stores it and returns it. Returns an empty text if the response has no token. */
function* renewAnonymousToken(tokenOptions: object): SagaGenerator<string> {
  const response = yield* requestSharedAnonymousToken({ ...tokenOptions });
  yield* put(tokenSuccess(response));
  return response.access_token ?? '';
}

/**
 * Returns the anonymous token. If none is stored yet, requests one. `tokenOptions` are the options of
 * `requestAnonymousToken`.
 */
export function* getOrRequestAnonymousToken(tokenOptions: object = {}): SagaGenerator<string> {
  const { data } = yield* select(getTokenResponse);
  if (data.access_token) return data.access_token;
  const newToken = yield* renewAnonymousToken(tokenOptions);
  // If the response has no token, try once more.
  return newToken || (yield* renewAnonymousToken(tokenOptions));
}

/** Returns the shopper with the token for their requests. For a guest, this is the anonymous token. */
export function* getCurrentShopper(tokenOptions?: object): SagaGenerator<Shopper> {
  const status = yield* call(readUserStatus);
  if (status.userType !== GUEST_USER) return { status, token: status.access_token, user: 'current' };
  return { status, token: yield* getOrRequestAnonymousToken(tokenOptions), user: 'anonymous' };
}

/** Signs the shopper out, opens the home screen and shows a message that the session has expired. */
function* endSession(): SagaGenerator<void> {
  const { country, lang } = runtimePageProps;
  const logout = { concept: BUILD_CONCEPT, country, lang, from: 'tokenExpirySaga' };
  yield* put({ type: LOGOUT_API.START, payload: logout });
  // Wait until the sign-out has removed the shopper's data. Otherwise, the home screen would read their address and
  // store it again.
  const logoutFinished = LOGOUT_API.HIDELOADER;
  yield* take(logoutFinished);
  yield* call(openOnlyHomePage);
  AlertManager.showSessionExpiredMessage();
  yield* put({ type: SESSION_EXPIRED });
}

/** HTTP statuses which mean that the token service is busy or unreachable, not that the session has expired. */
const TEMPORARY_STATUSES = [429, 502, 503, 504];

/**
 * Renews the access token of a signed-in shopper and returns it. Returns undefined if the session has expired. Throws
 * if the token service couldn't be reached.
 */
function* renewAccessToken(refreshToken: string): SagaGenerator<string | undefined> {
  try {
    return (yield* renewAndStoreToken({ refreshToken }))?.access_token;
  } catch (error) {
    const isTemporary = TEMPORARY_STATUSES.includes(toApiFailure(error).status ?? 0);
    // Don't throw the error response itself. Callers would take it for the response to their own request.
    if (isTemporary) throw createConnectionError();
    const isRejected = error instanceof ApiError;
    const isInvalidResponse = error instanceof SyntaxError;
    const hasSessionExpired = isRejected || isInvalidResponse;
    if (hasSessionExpired) return undefined;
    throw error;
  }
}

/** The running or finished task that ends the session. All requests whose token was rejected wait for it. */
let sessionEndTask: Task | undefined;

/**
 * The access token that the backend has rejected and that isn't renewed yet. If the token service can't be reached, the
 * next request renews this token first.
 */
let tokenToRenew: string | undefined;

/** Renews the access token of a signed-in shopper. If their session has expired, signs them out. */
function* renewTokenOrEndSession(rejectedToken: string, refreshToken: string): SagaGenerator<void> {
  tokenToRenew = rejectedToken;
  // If this throws, `tokenToRenew` keeps its value, so that the next request renews the token first.
  const newToken = yield* renewAccessToken(refreshToken);
  tokenToRenew = undefined;
  if (newToken) return;
  // Read the token before checking the task, because another request may end the session while this one is reading.
  const storedToken = yield* call(readStoredValue<string>, 'loggedIn_access_token');
  if (!sessionEndTask?.isRunning()) {
    // If a later renewal or another sign-in has stored a new token meanwhile, the session continues.
    const wasReplacedMeanwhile = storedToken !== rejectedToken;
    if (wasReplacedMeanwhile) return;
    // Use `spawn`, because the sign-out cancels all workers, also the one that runs this code.
    sessionEndTask = yield* spawn(endSession);
  }
  yield* join(sessionEndTask);
}

/**
 * Renews the shopper's token after the backend has rejected it. Callers then retry their request. If a signed-in
 * shopper's session has expired, signs them out. Throws if their token can't be renewed because the token service
 * couldn't be reached.
 *
 * Pass `rejectedToken` if you know it. Then nothing happens if another request has already renewed this token.
 */
export function* renewRejectedToken(tokenOptions: object = {}, rejectedToken?: string): SagaGenerator<void> {
  // Read the access token after the refresh token, right before it is used, so that it can't change in between.
  const refreshToken = yield* call(readStoredValue<string>, 'loggedIn_refresh_token');
  const accessToken = yield* call(readStoredValue<string>, 'loggedIn_access_token');
  const { data: anonymous } = yield* select(getTokenResponse);
  const currentToken = accessToken || anonymous.access_token;
  const isAlreadyRenewed = rejectedToken && rejectedToken !== currentToken;
  if (isAlreadyRenewed) return;
  if (accessToken) return yield* renewTokenOrEndSession(accessToken, refreshToken);
  try {
    yield* renewAnonymousToken(tokenOptions);
  } catch (error) {
    logFailure('Token API error :', error);
  }
}

/**
 * Returns the current shopper. If the backend has already rejected their token, but it isn't renewed yet, renews it
 * first.
 */
function* getShopperWithFreshToken(tokenOptions: object): SagaGenerator<Shopper> {
  const shopper = yield* getCurrentShopper(tokenOptions);
  const mustRenewToken = shopper.token === tokenToRenew;
  if (!mustRenewToken) return shopper;
  yield* renewRejectedToken(tokenOptions, tokenToRenew);
  return yield* getCurrentShopper(tokenOptions);
}

/**
 * Sends a request with the current shopper's token. Retries it once if the backend has rejected the token, after
 * renewing it, and after other errors for which `shouldRetry` returns true.
 */
export function* requestAsShopper<Query, Result>(
  sendRequest: (query: Query, shopper: Shopper) => Promise<Result>,
  query: Query,
  shouldRetry: (error: unknown) => boolean = () => false,
): SagaGenerator<Result> {
  // A query can contain this option of `requestAnonymousToken`, so that a failed token request is repeated less often.
  // No screen of the app uses it now.
  const { retryApi } = { ...query } as { retryApi?: number };
  const tokenOptions = { retryApi };
  let usedToken: string | undefined;
  try {
    const shopper = yield* getShopperWithFreshToken(tokenOptions);
    usedToken = shopper.token;
    return yield* call(sendRequest, query, shopper);
  } catch (error) {
    if (isTokenError(error)) yield* renewRejectedToken(tokenOptions, usedToken);
    else if (!shouldRetry(error)) throw error;
  }
  return yield* call(sendRequest, query, yield* getShopperWithFreshToken(tokenOptions));
}

/**
 * Sends a request with the anonymous token, even if the shopper is signed in. Retries it in the same cases as
 * `requestAsShopper`. Pass a `queryForRetry` if the backend may have rejected a part of the query. The retry then sends
 * this query instead, for example without the shopper's group.
 */
export function* requestAnonymously<Query, Result>(
  sendRequest: (query: Query, shopper: { token: string }) => Promise<Result>,
  query: Query,
  shouldRetry: (error: unknown) => boolean = () => false,
  queryForRetry = query,
): SagaGenerator<Result> {
  try {
    return yield* call(sendRequest, query, { token: yield* getOrRequestAnonymousToken() });
  } catch (error) {
    if (isTokenError(error)) yield* renewAnonymousToken({});
    else if (!shouldRetry(error)) throw error;
  }
  return yield* call(sendRequest, queryForRetry, { token: yield* getOrRequestAnonymousToken() });
}

/** Names under which the web shop uses this code. */
export { renewRejectedToken as tokenErrorSaga };
