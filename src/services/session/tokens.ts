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
import { ApiError, type ApiFailure, apiMid, encodeQuery, getAppId, getSessionClient, request } from '../http';
import type { TokenResponse, TokenServiceResponse } from './tokenSlice';

const MAX_RETRIES = 3;
/**
 * Long enough for a small response on a very slow connection. It isn't longer, because the app shows nothing at its
 * first start until it has a token.
 */
const TOKEN_TIMEOUT_MS = 20000;

const getTokenUrl = () => `${getApiBaseUrl(BUILD_CONCEPT)}${apiMid.midname}/in/oauth/token`;

const getClientCredentials = (credentials: typeof runtimePageProps.publicRuntimeConfig) => {
  const appId = getAppId();
  return {
    appId,
    client_id: getSessionClient(),
    client_secret: (credentials[appId] ?? credentials.ANDROID).clientSecret,
  };
};

/**
 * Requests an anonymous token. If the token service rejects the request, repeats it immediately, up to three times.
 * `retryApi` is the number of this attempt. A caller that has already made some passes a higher number.
 */
export async function tokenApi({ retryApi = 1 }: { retryApi?: number } = {}): Promise<TokenServiceResponse> {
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
    // A gateway responds with a web page. The token service itself wasn't reached, so its limit of attempts doesn't
    // count.
    const isWebPage = typeof error.record.body === 'string';
    if (isWebPage) throw new TypeError('No answer of the token service');
    if (retryApi > MAX_RETRIES) throw error;
    return tokenApi({ retryApi: retryApi + 1 });
  }
}

/**
 * Requests a new access token for a signed-in shopper. Never retries, because a refresh token may be valid only once.
 */
export function token({ refreshToken = '' }: { refreshToken?: string }): Promise<TokenServiceResponse> {
  const form = {
    ...getClientCredentials(webRuntimeConfig.publicRuntimeConfig),
    grant_type: 'refresh_token',
    refresh_token: refreshToken,
  };
  return request<TokenServiceResponse>(getTokenUrl(), {
    method: 'POST',
    headers: { 'Content-Length': String(encodeQuery(form).length) },
    form,
  });
}

const encodeBase64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));

/** Creates the action that stores an anonymous token, together with a keyed hash of the response. */
export function tokenSuccess(response: TokenServiceResponse) {
  const key = runtimePageProps.serverRuntimeConfig.jwtSecret ?? '';
  const hash = encodeBase64(hmac(sha256, utf8ToBytes(key), utf8ToBytes(JSON.stringify(response))));
  return { type: GET_TOKEN_DATA.FULFILLED, payload: { ...response, hash } satisfies TokenResponse };
}

export const tokenInit = () => ({ type: GET_TOKEN_DATA.INIT });
export const getToken = (payload: { retryApi?: number }) => ({ type: GET_TOKEN_DATA.START, payload });
export const tokenFailure = (payload: ApiFailure) => ({ type: GET_TOKEN_DATA.REJECTED, payload });
