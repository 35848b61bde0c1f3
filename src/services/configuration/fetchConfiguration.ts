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
import { createApiError, fetchUrl, toApiFailure } from '../http';
import { withAbortTimeout } from '../withAbortTimeout';
import { watchAcrossSessions } from '../workers';
import { type ConfigRequest, configRequestSuccess, getConfigResponse } from './configSelectors';

const PRODUCTION_BUILDS = ['www', 'alpha', 'beta'];
const DEFAULT_TIMEOUT_MS = 2000;
const MAX_ATTEMPTS = 2;

/** Requests the remote configuration of a shop. */
export async function fetchConfiguration({ concept = '', timeout = DEFAULT_TIMEOUT_MS }: ConfigRequest) {
  const platform = Platform.OS === 'ios' ? 'ios' : 'android';
  const build = PRODUCTION_BUILDS.includes(buildInfo.build) ? 'prod' : buildInfo.build;
  const path = `dist/${platform}/${encodeURIComponent(concept)}/${build}/config_${device.version}.json`;

  const url = `https://${settings.configHost}/${path}`;
  const response = await withAbortTimeout((signal) => fetchUrl(url, { signal }), timeout);
  // Use a timeout for the body, too. Otherwise, the splash screen would stay forever if the connection was lost before
  // the whole body has arrived.
  const body = await withAbortTimeout(() => response.json(), timeout);
  if (response.ok) return body as Partial<AppConfig>;
  throw createApiError(REACT_CONFIG_API_METHOD_NAME, response, body);
}

/** Loads the configuration when the app starts. After two failed attempts, uses the built-in configuration. */
export function* loadConfigurationOrDefaults({ payload }: { payload: ConfigRequest }): SagaGenerator<void> {
  const defaults = getConceptLocalConfig(payload.concept ?? 'auralis');
  for (let attempt = 1; attempt <= MAX_ATTEMPTS; attempt++) {
    try {
      const configuration = yield* call(fetchConfiguration, payload);
      yield* put(configRequestSuccess({ ...defaults, ...configuration }));
      return;
    } catch (error) {
      logForDeveloper(error);
    }
  }
  yield* put(configRequestSuccess(defaults));
}

/**
 * Returns the configuration. If it is still loading, waits for it. If it is missing or invalid, loads it again, and
 * throws if this fails.
 */
export function* waitForConfiguration(payload: ConfigRequest): SagaGenerator<Partial<AppConfig>> {
  const isLoading = (yield* select(getConfigResponse)).fetching;
  if (isLoading) yield* take([GET_CONFIG_DATA.FULFILLED, GET_CONFIG_DATA.REJECTED]);
  const { data } = yield* select(getConfigResponse);
  // Every valid configuration contains this flag.
  const isLoaded = data.config === true;
  if (isLoaded) return data;
  const configuration = yield* call(fetchConfiguration, { concept: payload.concept });
  yield* put(configRequestSuccess(configuration));
  return configuration;
}

/**
 * Handles the action that requests the message for an empty page. Only loads the configuration if it is missing,
 * because there is no request for the message itself.
 */
function* loadConfigForEmptyMessage({ payload }: { payload: ConfigRequest }): SagaGenerator<void> {
  try {
    yield* waitForConfiguration(payload);
  } catch (error) {
    yield* put({ type: EMPTY_MESSAGE_SLOT_REQUEST.REJECTED, payload: toApiFailure(error) });
  }
}

export const configurationWatchers = [
  watchAcrossSessions(GET_CONFIG_DATA.START, 'every', loadConfigurationOrDefaults),
  watchAcrossSessions(EMPTY_MESSAGE_SLOT_REQUEST.START, 'every', loadConfigForEmptyMessage),
];

/** Names under which the web shop uses this code. */
export {
  fetchConfiguration as appApi,
  loadConfigForEmptyMessage as getEmptyMessageSlot,
  loadConfigurationOrDefaults as handleConfig,
};
