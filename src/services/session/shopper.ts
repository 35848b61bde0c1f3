/** Sends requests with the shopper's access token, and replaces the token when the backend rejects it. */
import type { Task } from 'redux-saga';
import { call, join, put, race, type SagaGenerator, select, spawn, take } from 'typed-redux-saga';
import { LOGOUT_API, SESSION_EXPIRED } from '@/config/actionTypes';
import { GUEST_USER } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { logFailure } from '@/platform/log';
import { AlertManager } from '../alerts/alertManager';
import { ApiError, getErrorType, toApiFailure } from '../http';
import { resetApp } from '../navigation/navigation';
import { getKey, setKey } from '../storage';
import { delayWhileAwake } from '../withTimeout';
import { getTokenResponse, type TokenServiceResponse } from './tokenSlice';
import { token, tokenApi, tokenSuccess } from './tokens';
import { getUserStatusDetails, type UserStatus } from './userStatus';

export interface Shopper {
  status: UserStatus;
  /** The access token of a signed-in shopper, or the anonymous token of a guest. */
  token: string;
  /** URL segment that identifies the shopper in requests. */
  user: 'anonymous' | 'current';
}

const TOKEN_ERRORS = ['InvalidTokenError', 'AccessDeniedError', 'InvalidGrantError', 'AccessDeniedException'];

/** Returns true if the backend names an invalid token as the error. */
export const isTokenError = (error: unknown) => TOKEN_ERRORS.includes(getErrorType(toApiFailure(error)));

/** Like `isTokenError`, but also accepts the status 401 alone, because some services don't name the error. */
export const isTokenRejected = (error: unknown) => isTokenError(error) || toApiFailure(error).status === 401;

/** After this time, a token request isn't shared with new callers anymore, because it may never get a response. */
const SHARED_REQUEST_TIMEOUT_MS = 20000;

/** Makes callers share a token request that is already running, because each new token may end the previous one. */
function shareRequest<Query>(requestToken: (query: Query) => Promise<TokenServiceResponse>) {
  let runningRequest: Promise<TokenServiceResponse> | undefined;

  /** Lets other callers share the request until it ends or takes too long. */
  function* shareWhileRunning(request: Promise<TokenServiceResponse>): SagaGenerator<void> {
    runningRequest = request;
    try {
      yield* race([call(() => request), delayWhileAwake(SHARED_REQUEST_TIMEOUT_MS)]);
    } catch {
      // The callers get the error, too, and handle it.
    }
    if (runningRequest === request) runningRequest = undefined;
  }

  return function* requestSharedToken(query: Query): SagaGenerator<TokenServiceResponse> {
    const sharedRequest = runningRequest;
    if (sharedRequest) return yield* call(() => sharedRequest);
    const newRequest = requestToken(query);
    yield* spawn(shareWhileRunning, newRequest);
    return yield* call(() => newRequest);
  };
}

const requestNewAnonymousToken = shareRequest(tokenApi);
/**
 * Renews the access token and stores it. Both steps belong to the shared request. Otherwise, another rejected request
 * could still find the old token before the new one is stored, and would renew it again.
 */
const renewAndStoreToken = shareRequest(async (query: { refreshToken: string }) => {
  const response = await token(query);
  const newToken = response?.access_token;
  // With an empty token, the shopper would be neither signed in nor a guest.
  if (!newToken) return response;
  // After a sign-out, don't store the token, because it would sign the shopper in again.
  const isSameSession = (await getKey('loggedIn_refresh_token')) === query.refreshToken;
  if (isSameSession) await setKey('loggedIn_access_token', newToken);
  return response;
});

function* replaceAnonymousToken(payload: object): SagaGenerator<string> {
  const response = yield* requestNewAnonymousToken({ ...payload });
  yield* put(tokenSuccess(response));
  return response.access_token ?? '';
}

/** Returns the guest's token. On the first start, requests one, and tries once more if the response has no token. */
export function* getAnonymousToken(payload: object = {}): SagaGenerator<string> {
  const { data } = yield* select(getTokenResponse);
  if (data.access_token) return data.access_token;
  const newToken = yield* replaceAnonymousToken(payload);
  return newToken || (yield* replaceAnonymousToken(payload));
}

export function* getCurrentShopper(payload?: object): SagaGenerator<Shopper> {
  const status = yield* call(getUserStatusDetails);
  if (status.userType !== GUEST_USER) return { status, token: status.access_token, user: 'current' };
  return { status, token: yield* getAnonymousToken(payload), user: 'anonymous' };
}

/** Signs the shopper out, opens the home screen and shows a message that the session has expired. */
function* endSession(): SagaGenerator<void> {
  const { country, lang } = runtimePageProps;
  const logout = { concept: BUILD_CONCEPT, country, lang, from: 'tokenExpirySaga' };
  yield* put({ type: LOGOUT_API.START, payload: logout });
  // Wait until the shopper's data is removed. Otherwise the home screen would read their address and store it again.
  yield* take(LOGOUT_API.HIDELOADER);
  yield* call(resetApp);
  AlertManager.showSessionExpiredMessage();
  yield* put({ type: SESSION_EXPIRED });
}

/** Statuses of a busy or unreachable token service. They don't mean that the session has expired. */
const TEMPORARY_STATUSES = [429, 502, 503, 504];

/**
 * Renews the access token of a signed-in shopper. Returns undefined if the token service grants no new token, so the
 * session has expired. Throws if the service couldn't be reached.
 */
function* renewAccessToken(refreshToken: string): SagaGenerator<string | undefined> {
  try {
    return (yield* renewAndStoreToken({ refreshToken }))?.access_token;
  } catch (error) {
    if (TEMPORARY_STATUSES.includes(toApiFailure(error).status ?? 0)) {
      throw new TypeError('No answer of the token service');
    }
    const isRejected = error instanceof ApiError;
    const isInvalidResponse = error instanceof SyntaxError;
    if (isRejected || isInvalidResponse) return undefined;
    throw error;
  }
}

/** The task that ends the session. Several rejected requests may wait for it. */
let sessionEndTask: Task | undefined;

/** The rejected access token, until it is renewed. It stays here if the token service couldn't be reached. */
let tokenToRenew: string | undefined;

/** Renews the access token of a signed-in shopper, or ends their session if that is impossible. */
function* renewSession(accessToken: string, refreshToken: string): SagaGenerator<void> {
  tokenToRenew = accessToken;
  const newToken = yield* renewAccessToken(refreshToken);
  tokenToRenew = undefined;
  if (newToken) return;
  const storedToken = yield* call(getKey<string>, 'loggedIn_access_token');
  // If another rejected request is already ending the session, only wait for that.
  if (!sessionEndTask?.isRunning()) {
    // Meanwhile, a later renewal or another sign-in has stored a new token, so the session continues.
    if (storedToken !== accessToken) return;
    // The sign-out cancels workers, also the one that runs this code. A spawned task isn't cancelled.
    sessionEndTask = yield* spawn(endSession);
  }
  yield* join(sessionEndTask);
}

/**
 * Replaces the token after the backend has rejected it. The caller then repeats its request. If a signed-in shopper's
 * token can't be renewed, their session ends. Throws if the token service couldn't be reached.
 *
 * Pass the `rejectedToken` if you know it. If it has been replaced meanwhile, nothing happens.
 */
export function* tokenErrorSaga(payload: object = {}, rejectedToken?: string): SagaGenerator<void> {
  // Read the access token last, so that it can't change between reading it and renewing it.
  const refreshToken = yield* call(getKey<string>, 'loggedIn_refresh_token');
  const accessToken = yield* call(getKey<string>, 'loggedIn_access_token');
  const { data: anonymous } = yield* select(getTokenResponse);
  const currentToken = accessToken || anonymous.access_token;
  const isAlreadyReplaced = rejectedToken && rejectedToken !== currentToken;
  if (isAlreadyReplaced) return;
  if (accessToken) return yield* renewSession(accessToken, refreshToken);
  try {
    yield* replaceAnonymousToken(payload);
  } catch (error) {
    logFailure('Token API error :', error);
  }
}

/**
 * Returns the current shopper. If their token was rejected earlier and couldn't be renewed, tries to renew it first.
 */
function* getShopperWithFreshToken(payload: object): SagaGenerator<Shopper> {
  const shopper = yield* getCurrentShopper(payload);
  if (shopper.token !== tokenToRenew) return shopper;
  yield* tokenErrorSaga(payload, tokenToRenew);
  return yield* getCurrentShopper(payload);
}

/**
 * Sends a request as the current shopper. If the backend rejects their token, replaces it and repeats the request once.
 * Also repeats it once after an error for which `isWorthRepeating` returns true.
 */
export function* requestAsShopper<Query, Result>(
  sendRequest: (query: Query, shopper: Shopper) => Promise<Result>,
  query: Query,
  isWorthRepeating: (error: unknown) => boolean = () => false,
): SagaGenerator<Result> {
  const payload = { ...query } as object;
  let usedToken: string | undefined;
  try {
    const shopper = yield* getShopperWithFreshToken(payload);
    usedToken = shopper.token;
    return yield* call(sendRequest, query, shopper);
  } catch (error) {
    if (isTokenError(error)) yield* tokenErrorSaga(payload, usedToken);
    else if (!isWorthRepeating(error)) throw error;
  }
  return yield* call(sendRequest, query, yield* getShopperWithFreshToken(payload));
}

/**
 * Sends a request with the anonymous token, also for a signed-in shopper. Repeats it like `requestAsShopper`, and then
 * uses `repeatedQuery` if you pass one.
 */
export function* requestAnonymously<Query, Result>(
  sendRequest: (query: Query, shopper: { token: string }) => Promise<Result>,
  query: Query,
  isWorthRepeating: (error: unknown) => boolean = () => false,
  repeatedQuery = query,
): SagaGenerator<Result> {
  try {
    return yield* call(sendRequest, query, { token: yield* getAnonymousToken() });
  } catch (error) {
    if (isTokenError(error)) yield* replaceAnonymousToken({});
    else if (!isWorthRepeating(error)) throw error;
  }
  return yield* call(sendRequest, repeatedQuery, { token: yield* getAnonymousToken() });
}
