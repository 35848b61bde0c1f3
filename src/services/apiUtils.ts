/** What callers of the services share beside `http.ts`: who asks, and what to make of an answer or a failure. */
import { Platform } from 'react-native';
import { getApiBaseUrl } from '@/config/apiConfig';
import { runtimePageProps } from '@/config/build';
import type { ConceptKey } from '@/config/settings';
import { type ApiFailure, apiMid, fetchFromHost, getErrorType, toApiFailure } from './http';
import { isRecord } from './records';

export const getCountry = () => runtimePageProps.country;
export const getLanguage = () => runtimePageProps.lang;

export const isIOS = () => Platform.OS === 'ios';
export const isAndroid = () => Platform.OS === 'android';

export const getMidname = (country: string) => (country === 'eg' ? `${apiMid.midname}/eg` : apiMid.midname);

/** Never rejects: a request that can't be made resolves with its failure. */
export const fetcher = (url = '', options: RequestInit = {}): Promise<Response | Error> =>
  fetchFromHost(url, options).catch((failure: Error) => failure);

/** A refusal is read like any other answer; only a body that is not JSON rejects. */
export async function handleJson(answer: Response) {
  const { ok, status, statusText, body } = answer;
  const read = { ok, status, statusText, body };
  try {
    const result: unknown = JSON.parse(await answer.text());
    return { ...read, error: null, result };
  } catch (error) {
    throw { ...read, error: error instanceof Error ? error.message : '', result: null };
  }
}

const errorBody = (type: string, message: unknown) => ({ errors: [{ type, message }] });

/** Any error body as one with a single error. Workers compare the types, so their spelling stays. */
export function getHybrisErrorResponseObject(body?: unknown) {
  if (body == null || ['number', 'string', 'boolean'].includes(typeof body)) {
    return errorBody('PRIMITIVE_TYPE_RESONSE', body);
  }
  if (Array.isArray(body)) return errorBody('ARRAY_TYPE_RESONSE', [...body]);
  if (!isRecord(body)) return errorBody('UNKNOWN_RESPONSE_TYPE', '');
  if (!Array.isArray(body.errors)) return errorBody('NON_ERRORS_ENTRY_OBJECT', { ...body });
  const [first] = body.errors;
  return isRecord(first) ? errorBody(String(first.type ?? ''), first.message ?? '') : errorBody('', '');
}

export const getClientId = (deviceType: string) => (deviceType === 'phone' ? 'mobile' : 'desktop');

export const getClientSecret = (deviceType: string) =>
  runtimePageProps.publicRuntimeConfig[deviceType === 'phone' ? 'phone' : 'desktop'].clientSecret;

export const getSiteConcept = (concept: string) =>
  concept === 'auralis' || concept === 'torvo' ? `${concept}in` : '';

export function getApiPrefixUrl(concept: ConceptKey, version?: 3 | 4) {
  const versionPart = version ? apiMid[`versionV${version}`] : apiMid.version;
  return `${getApiBaseUrl(concept)}${apiMid.midname}/${versionPart}/${concept}in/en`;
}

export function getApiCatchErrorObject(caught: ApiFailure | Error) {
  const failure = caught instanceof Error ? toApiFailure(caught) : caught;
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
