/** Additional functions for requests: about the platform and the shop, and for parsing responses. */
import { Platform } from 'react-native';
import { getApiBaseUrl } from '@/config/apiConfig';
import { runtimePageProps } from '@/config/build';
import type { ConceptKey } from '@/config/settings';
import { type ApiFailure, backendUrlParts, fetchUrl, getErrorType, toApiFailure } from './http';
import { isRecord } from './records';

export const getCountry = () => runtimePageProps.country;
export const getLanguage = () => runtimePageProps.lang;

export const isIOS = () => Platform.OS === 'ios';
export const isAndroid = () => Platform.OS === 'android';

export const getBackendPath = (country: string) =>
  country === 'eg' ? `${backendUrlParts.midname}/eg` : backendUrlParts.midname;

/** Sends a request. If no response arrives, returns the error instead of throwing it. */
export const fetchOrReturnError = (url = '', options: RequestInit = {}): Promise<Response | Error> =>
  fetchUrl(url, options).catch((error: Error) => error);

/**
 * Parses the JSON of a response, also of an error response. If the body isn't JSON, throws a record with the same
 * fields instead of an `Error`. The parsed JSON is in `result`. `body` can't be read again, and only shows whether
 * there was one.
 */
export async function parseJsonResponse(response: Response) {
  const { ok, status, statusText, body } = response;
  const details = { ok, status, statusText, body };
  try {
    const result: unknown = JSON.parse(await response.text());
    return { ...details, error: null, result };
  } catch (error) {
    throw { ...details, error: error instanceof Error ? error.message : '', result: null };
  }
}

const createErrorBody = (type: string, message: unknown) => ({ errors: [{ type, message }] });

/**
 * Converts the body of any error response to a record with exactly one error. Don't correct the misspelt types, because
 * other code may rely on them.
 */
export function toSingleErrorBody(body?: unknown) {
  if (body == null || ['number', 'string', 'boolean'].includes(typeof body)) {
    return createErrorBody('PRIMITIVE_TYPE_RESONSE', body);
  }
  if (Array.isArray(body)) return createErrorBody('ARRAY_TYPE_RESONSE', [...body]);
  if (!isRecord(body)) return createErrorBody('UNKNOWN_RESPONSE_TYPE', '');
  if (!Array.isArray(body.errors)) return createErrorBody('NON_ERRORS_ENTRY_OBJECT', { ...body });
  const [firstError] = body.errors;
  if (!isRecord(firstError)) return createErrorBody('', '');
  return createErrorBody(String(firstError.type ?? ''), firstError.message ?? '');
}

export const getClientType = (deviceType: string) => (deviceType === 'phone' ? 'mobile' : 'desktop');

export const getClientSecret = (deviceType: string) =>
  runtimePageProps.publicRuntimeConfig[deviceType === 'phone' ? 'phone' : 'desktop'].clientSecret;

export const getSiteId = (concept: string) =>
  concept === 'auralis' || concept === 'torvo' ? `${concept}in` : '';

export function getApiPrefixUrl(concept: ConceptKey, version?: 3 | 4) {
  const versionPart = version ? backendUrlParts[`versionV${version}`] : backendUrlParts.version;
  return `${getApiBaseUrl(concept)}${backendUrlParts.midname}/${versionPart}/${concept}in/en`;
}

/**
 * Returns the fields of an error under the names that reports use (`errorData`), and also the whole error record
 * (`parsedErrorMessage`).
 */
export function toReportedError(error: ApiFailure | Error) {
  const failure = error instanceof Error ? toApiFailure(error) : error;
  return {
    errorData: {
      apiMethodName: failure.apiName,
      apiStatus: failure.status,
      apiOk: failure.ok,
      apiStatusText: failure.statusText,
      apiBodyContent: failure.body,
      apiErrorType: getErrorType(failure),
    },
    parsedErrorMessage: failure,
  };
}

/** Names under which the web shop uses this code. */
export {
  fetchOrReturnError as fetcher,
  getBackendPath as getMidname,
  getClientType as getClientId,
  getSiteId as getSiteConcept,
  parseJsonResponse as handleJson,
  toReportedError as getApiCatchErrorObject,
  toSingleErrorBody as getHybrisErrorResponseObject,
};
