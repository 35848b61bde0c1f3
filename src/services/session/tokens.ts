/** The two requests to the token service, and the storing of its answer. */
import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { GET_TOKEN_DATA } from '@/config/actionTypes';
import { getApiBaseUrl } from '@/config/apiConfig';
import { CREATE_TOKEN_API_METHOD_NAME } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps, webRuntimeConfig } from '@/config/build';
import { ApiError, type ApiFailure, apiMid, encodeQuery, getAppId, getSessionClient, request } from '../http';
import type { TokenAnswer, TokenResponse } from './tokenSlice';

const REPEATS = 3;
/** A short answer, also for a very slow line, and a first start shows nothing without it. */
const LONGEST = 20000;

const tokenUrl = () => `${getApiBaseUrl(BUILD_CONCEPT)}${apiMid.midname}/in/oauth/token`;

const clientIdentity = (credentials: typeof runtimePageProps.publicRuntimeConfig) => {
  const appId = getAppId();
  return {
    appId,
    client_id: getSessionClient(),
    client_secret: (credentials[appId] ?? credentials.ANDROID).clientSecret,
  };
};

/** A refusal is asked again at once; `retryApi` counts the requests so far, shared by a caller that has its own. */
export async function tokenApi({ retryApi = 1 }: { retryApi?: number } = {}): Promise<TokenAnswer> {
  try {
    return await request<TokenAnswer>(tokenUrl(), {
      apiName: CREATE_TOKEN_API_METHOD_NAME,
      method: 'POST',
      isRepeatable: true,
      timeout: LONGEST,
      form: { ...clientIdentity(runtimePageProps.publicRuntimeConfig), grant_type: 'client_credentials' },
    });
  } catch (error) {
    if (!(error instanceof ApiError)) throw error;
    // A page in its place comes from something on the way: the service was not reached.
    if (typeof error.record.body === 'string') throw new TypeError('No answer of the token service');
    if (retryApi > REPEATS) throw error;
    return tokenApi({ retryApi: retryApi + 1 });
  }
}

/** A new access token for a signed-in shopper. Never repeated: a refresh token may be good only once. */
export function token({ refreshToken = '' }: { refreshToken?: string }): Promise<TokenAnswer> {
  const form = {
    ...clientIdentity(webRuntimeConfig.publicRuntimeConfig),
    grant_type: 'refresh_token',
    refresh_token: refreshToken,
  };
  return request<TokenAnswer>(tokenUrl(), {
    method: 'POST',
    headers: { 'Content-Length': String(encodeQuery(form).length) },
    form,
  });
}

const base64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));

export function tokenSuccess(answer: TokenAnswer) {
  const key = runtimePageProps.serverRuntimeConfig.jwtSecret ?? '';
  const hash = base64(hmac(sha256, utf8ToBytes(key), utf8ToBytes(JSON.stringify(answer))));
  return { type: GET_TOKEN_DATA.FULFILLED, payload: { ...answer, hash } satisfies TokenResponse };
}

export const tokenInit = () => ({ type: GET_TOKEN_DATA.INIT });
export const getToken = (payload: { retryApi?: number }) => ({ type: GET_TOKEN_DATA.START, payload });
export const tokenFailure = (payload: ApiFailure) => ({ type: GET_TOKEN_DATA.REJECTED, payload });
