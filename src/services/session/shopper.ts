/** Requests in a shopper's name: the right token, and a new one when the services no longer take the old. */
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
import { getTokenResponse, type TokenAnswer } from './tokenSlice';
import { token, tokenApi, tokenSuccess } from './tokens';
import { getUserStatusDetails, type UserStatus } from './userStatus';

export interface Shopper {
  status: UserStatus;
  /** What the shopper's own requests carry: the login's token, or the anonymous one for a guest. */
  token: string;
  /** The user part of an address. */
  user: 'anonymous' | 'current';
}

const TOKEN_ERRORS = ['InvalidTokenError', 'AccessDeniedError', 'InvalidGrantError', 'AccessDeniedException'];

export const isTokenError = (error: unknown) => TOKEN_ERRORS.includes(getErrorType(toApiFailure(error)));

/** Some services refuse a token without saying so. */
export const isTokenRejected = (error: unknown) => isTokenError(error) || toApiFailure(error).status === 401;

/** Nobody who comes later than this waits for the same answer: a phone may wait for one for ever. */
const LONGEST_SHARED = 20000;

/** Requests that need a token at the same time wait for the same one: another might end the one before. */
function shared<Query>(ask: (query: Query) => Promise<TokenAnswer>) {
  let underWay: Promise<TokenAnswer> | undefined;
  function* share(answer: Promise<TokenAnswer>): SagaGenerator<void> {
    underWay = answer;
    try {
      yield* race([call(() => answer), delayWhileAwake(LONGEST_SHARED)]);
    } catch {
      // Those who wait for it hear of it.
    }
    if (underWay === answer) underWay = undefined;
  }
  return function* (query: Query): SagaGenerator<TokenAnswer> {
    const answer = underWay ?? ask(query);
    if (answer !== underWay) yield* spawn(share, answer);
    return yield* call(() => answer);
  };
}
const newToken = shared(tokenApi);
/** Includes the storing: until then, whoever is refused still finds the old token, and would have it renewed again. */
const renewedToken = shared(async (query: { refreshToken: string }) => {
  const answer = await token(query);
  const renewed = answer?.access_token;
  // Storing "" would leave a shopper neither signed in nor out, and one who has left meanwhile signed in.
  if (renewed && (await getKey('loggedIn_refresh_token')) === query.refreshToken) {
    await setKey('loggedIn_access_token', renewed);
  }
  return answer;
});

function* newAnonymousToken(payload: object): SagaGenerator<string> {
  const answer = yield* newToken({ ...payload });
  yield* put(tokenSuccess(answer));
  return answer.access_token ?? '';
}

/** The token held, or a new one on a first start. An answer without one is asked for once more. */
export function* getAnonymousToken(payload: object = {}): SagaGenerator<string> {
  const { data } = yield* select(getTokenResponse);
  return data.access_token || (yield* newAnonymousToken(payload)) || (yield* newAnonymousToken(payload));
}

export function* getCurrentShopper(payload?: object): SagaGenerator<Shopper> {
  const status = yield* call(getUserStatusDetails);
  return status.userType === GUEST_USER
    ? { status, token: yield* getAnonymousToken(payload), user: 'anonymous' }
    : { status, token: status.access_token, user: 'current' };
}

function* endSession(): SagaGenerator<void> {
  const { country, lang } = runtimePageProps;
  const logout = { concept: BUILD_CONCEPT, country, lang, from: 'tokenExpirySaga' };
  yield* put({ type: LOGOUT_API.START, payload: logout });
  // Before the shopper is forgotten, the home screen would find their address and keep it.
  yield* take(LOGOUT_API.HIDELOADER);
  yield* call(resetApp);
  AlertManager.showSessionExpiredMessage();
  yield* put({ type: SESSION_EXPIRED });
}

/** Too many requests, or none that gets through: not the token service's own word on the session. */
const PASSING = [429, 502, 503, 504];

/** Undefined: the services answered without one. Fails where no answer came. */
function* renewal(refreshToken: string): SagaGenerator<string | undefined> {
  try {
    return (yield* renewedToken({ refreshToken }))?.access_token;
  } catch (error) {
    if (PASSING.includes(toApiFailure(error).status ?? 0))
      throw new TypeError('No answer of the token service');
    // A refusal, or an answer that is no JSON.
    if (error instanceof ApiError || error instanceof SyntaxError) return undefined;
    throw error;
  }
}

let ending: Task | undefined;

/** A token that was refused and has yet to be replaced: a renewal may get no answer. */
let unrenewed: string | undefined;

/**
 * Runs when a request was refused for its token. A guest gets a new anonymous one. A signed-in shopper's is
 * renewed, and where the services give no other the session is over. Returns normally, and the caller then repeats;
 * only where the line is lost does it fail, as the request itself would.
 * With the `refused` token, one that has been replaced meanwhile isn't replaced again.
 */
export function* tokenErrorSaga(payload: object = {}, refused?: string): SagaGenerator<void> {
  // The access token last: nothing may come between this look at it and its renewal.
  const refreshToken = yield* call(getKey<string>, 'loggedIn_refresh_token');
  const own = yield* call(getKey<string>, 'loggedIn_access_token');
  const { data: anonymous } = yield* select(getTokenResponse);
  if (refused && refused !== (own || anonymous.access_token)) return;
  if (!own) {
    try {
      yield* newAnonymousToken(payload);
    } catch (error) {
      logFailure('Token API error :', error);
    }
    return;
  }
  unrenewed = own;
  const renewed = yield* renewal(refreshToken);
  unrenewed = undefined;
  if (renewed) return;
  const current = yield* call(getKey<string>, 'loggedIn_access_token');
  if (!ending?.isRunning()) {
    // The refusal came late: a later renewal, or another sign-in, has brought a token meanwhile.
    if (current !== own) return;
    // In a task of its own, one for all: the logout ends workers that may be waiting here.
    ending = yield* spawn(endSession);
  }
  yield* join(ending);
}

/** Renews first what would be refused again. */
function* readyShopper(payload: object): SagaGenerator<Shopper> {
  const shopper = yield* getCurrentShopper(payload);
  if (shopper.token !== unrenewed) return shopper;
  yield* tokenErrorSaga(payload, unrenewed);
  return yield* getCurrentShopper(payload);
}

/**
 * Asks in the shopper's name; refused for its token, renews it and asks once more. `isWorthRepeating` names other
 * failures that a second attempt may mend.
 */
export function* requestAsShopper<Query, Answer>(
  ask: (query: Query, shopper: Shopper) => Promise<Answer>,
  query: Query,
  isWorthRepeating: (error: unknown) => boolean = () => false,
): SagaGenerator<Answer> {
  const payload = { ...query } as object;
  let used: string | undefined;
  try {
    const shopper = yield* readyShopper(payload);
    used = shopper.token;
    return yield* call(ask, query, shopper);
  } catch (error) {
    if (isTokenError(error)) yield* tokenErrorSaga(payload, used);
    else if (!isWorthRepeating(error)) throw error;
  }
  return yield* call(ask, query, yield* readyShopper(payload));
}

/** For the few requests that never say who asks. `again` is what the second attempt asks for. */
export function* requestAnonymously<Query, Answer>(
  ask: (query: Query, shopper: { token: string }) => Promise<Answer>,
  query: Query,
  isWorthRepeating: (error: unknown) => boolean = () => false,
  again = query,
): SagaGenerator<Answer> {
  try {
    return yield* call(ask, query, { token: yield* getAnonymousToken() });
  } catch (error) {
    if (isTokenError(error)) yield* newAnonymousToken({});
    else if (!isWorthRepeating(error)) throw error;
  }
  return yield* call(ask, again, { token: yield* getAnonymousToken() });
}
