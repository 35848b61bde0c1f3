/** Loads the runtime configuration: a file for this platform, shop, environment and version of the app. */
import { settings } from 'build:settings';
import { Platform } from 'react-native';
import { call, put, type SagaGenerator, select, take } from 'typed-redux-saga';
import { EMPTY_MESSAGE_SLOT_REQUEST, GET_CONFIG_DATA } from '@/config/actionTypes';
import { REACT_CONFIG_API_METHOD_NAME } from '@/config/appConstants';
import { buildInfo } from '@/config/build';
import { getConceptLocalConfig } from '@/config/runtime';
import type { AppConfig } from '@/config/runtime/types';
import { device } from '@/platform/device';
import { logForDeveloper } from '@/platform/log';
import { createApiError, fetchFromHost, toApiFailure } from '../http';
import { withAbortTimeout } from '../withAbortTimeout';
import { watchAcrossSessions } from '../workers';
import { type ConfigRequest, configRequestSuccess, getConfigResponse } from './configSelectors';

const PRODUCTION_BUILDS = ['www', 'alpha', 'beta'];
const DEFAULT_TIMEOUT_MS = 2000;
const MAX_ATTEMPTS = 2;

export async function appApi({ concept = '', timeout = DEFAULT_TIMEOUT_MS }: ConfigRequest) {
  const platform = Platform.OS === 'ios' ? 'ios' : 'android';
  const build = PRODUCTION_BUILDS.includes(buildInfo.build) ? 'prod' : buildInfo.build;
  const path = `dist/${platform}/${encodeURIComponent(concept)}/${build}/config_${device.version}.json`;

  const url = `https://${settings.configHost}/${path}`;
  const response = await withAbortTimeout((signal) => fetchFromHost(url, { signal }), timeout);
  // The body needs a timeout, too. Otherwise the splash screen would stay forever if it stopped arriving.
  const body = await withAbortTimeout(() => response.json(), timeout);
  if (response.ok) return body as Partial<AppConfig>;
  throw createApiError(REACT_CONFIG_API_METHOD_NAME, response, body);
}

/** Loads the configuration at the start. After two failed attempts, uses the one that is built into the app. */
export function* handleConfig({ payload }: { payload: ConfigRequest }): SagaGenerator<void> {
  const defaults = getConceptLocalConfig(payload.concept ?? 'auralis');
  for (let attempt = 1; attempt <= MAX_ATTEMPTS; attempt++) {
    try {
      yield* put(configRequestSuccess({ ...defaults, ...(yield* call(appApi, payload)) }));
      return;
    } catch (error) {
      logForDeveloper(error);
      // Try again, or use the built-in configuration.
    }
  }
  yield* put(configRequestSuccess(defaults));
}

/**
 * Returns the configuration, for workers that need it. If the splash screen is still loading it, waits for that. If the
 * result is invalid, loads the configuration again, and throws if this fails.
 */
export function* ensureConfiguration(payload: ConfigRequest): SagaGenerator<Partial<AppConfig>> {
  const isLoading = (yield* select(getConfigResponse)).fetching;
  if (isLoading) yield* take([GET_CONFIG_DATA.FULFILLED, GET_CONFIG_DATA.REJECTED]);
  const { data } = yield* select(getConfigResponse);
  if (data.config === true) return data;
  const configuration = yield* call(appApi, { concept: payload.concept });
  yield* put(configRequestSuccess(configuration));
  return configuration;
}

/**
 * Handles the request for the message of an empty page. It only makes sure that the configuration is loaded, because
 * the message has no request of its own.
 */
function* getEmptyMessageSlot({ payload }: { payload: ConfigRequest }): SagaGenerator<void> {
  try {
    yield* ensureConfiguration(payload);
  } catch (error) {
    yield* put({ type: EMPTY_MESSAGE_SLOT_REQUEST.REJECTED, payload: toApiFailure(error) });
  }
}

export const configurationWatchers = [
  watchAcrossSessions(GET_CONFIG_DATA.START, 'every', handleConfig),
  watchAcrossSessions(EMPTY_MESSAGE_SLOT_REQUEST.START, 'every', getEmptyMessageSlot),
];
