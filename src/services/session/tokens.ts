/**
 * The two requests to the token service: for a guest's anonymous token, and for renewing a signed-in shopper's token.
 */
import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { GET_TOKEN_DATA } from '@/config/actionTypes';
import { getApiBaseUrl } from '@/config/apiConfig';
import { CREATE_TOKEN_API_METHOD_NAME } from '@/config/appConstants';
import { BUILD_CONCEPT, runtimePageProps, webRuntimeConfig } from '@/config/build';
import {
  ApiError,
  type ApiFailure,
  backendUrlParts,
  encodeQuery,
  getAppPlatform,
  getOAuthClientId,
  request,
} from '../http';
import type { TokenResponse, TokenServiceResponse } from './tokenSlice';

const MAX_RETRIES = 3;
/**
 * Timeout of an anonymous token request. It is shorter than that of other requests, because the app shows nothing at
 * its first start until it has a token. It is long enough for this small response on a very slow connection.
 */
const TOKEN_TIMEOUT_MS = 20000;

const { midname: backendPath } = backendUrlParts;
const getTokenUrl = () => `${getApiBaseUrl(BUILD_CONCEPT)}${backendPath}/in/oauth/token`;

/** Creates the kind of error that `fetch` throws without a connection. */
export const createConnectionError = () => new TypeError('No answer of the token service');

const getClientCredentials = (clientSecrets: typeof runtimePageProps.publicRuntimeConfig) => {
  const appId = getAppPlatform();
  return {
    appId,
    client_id: getOAuthClientId(),
    client_secret: (clientSecrets[appId] ?? clientSecrets.ANDROID).clientSecret,
  };
};

/**
 * Requests an anonymous token. If the token service responds with an error, retries the request immediately, up to
 * three times. `retryApi` is the number of the first attempt. With a higher number, there are fewer retries.
 */
export async function requestAnonymousToken({
  retryApi: attempt = 1,
}: {
  retryApi?: number;
} = {}): Promise<TokenServiceResponse> {
  try {
    return await request<TokenServiceResponse>(getTokenUrl(), {
      apiName: CREATE_TOKEN_API_METHOD_NAME,
      method: 'POST',
      isRepeatable: true,
      timeout: TOKEN_TIMEOUT_MS,
      form: {
        ...getClientCredentials(runtimePageProps.publicRuntimeConfig),
        grant_type: 'client_credentials',
      },
    });
  } catch (error) {
    if (!(error instanceof ApiError)) throw error;
    // If a gateway responded with a web page, the request didn't reach the token service. Treat this as a lost
    // connection.
    const isWebPage = typeof error.record.body === 'string';
    if (isWebPage) throw createConnectionError();
    if (attempt > MAX_RETRIES) throw error;
    return requestAnonymousToken({ retryApi: attempt + 1 });
  }
}

/**
 * Requests a new access token for a signed-in shopper. The request is never retried, because a refresh token may be
 * valid only once.
 */
export function requestRenewedToken({
  refreshToken = '',
}: {
  refreshToken?: string;
}): Promise<TokenServiceResponse> {
  const form = {
    // This request reads the client secrets from the web shop's configuration. They are the same as the app's.
    ...getClientCredentials(webRuntimeConfig.publicRuntimeConfig),
    grant_type: 'refresh_token',
    refresh_token: refreshToken,
  };
  return request<TokenServiceResponse>(getTokenUrl(), {
    method: 'POST',
    // The token service requires this header, so don't rely on `fetch` to add it.
    headers: { 'Content-Length': String(encodeQuery(form).length) },
    form,
  });
}

const encodeBase64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));

/** Creates the action that stores the response with an anonymous token, and a signature (HMAC) of this response. */
export function tokenSuccess(response: TokenServiceResponse) {
  const key = runtimePageProps.serverRuntimeConfig.jwtSecret ?? '';
  const hash = encodeBase64(hmac(sha256, utf8ToBytes(key), utf8ToBytes(JSON.stringify(response))));
  return { type: GET_TOKEN_DATA.FULFILLED, payload: { ...response, hash } satisfies TokenResponse };
}

export const tokenInit = () => ({ type: GET_TOKEN_DATA.INIT });
export const tokenStart = (payload: { retryApi?: number }) => ({ type: GET_TOKEN_DATA.START, payload });
export const tokenFailure = (payload: ApiFailure) => ({ type: GET_TOKEN_DATA.REJECTED, payload });

/** Names under which the web shop uses this code. */
export { requestAnonymousToken as tokenApi, requestRenewedToken as token, tokenStart as getToken };
