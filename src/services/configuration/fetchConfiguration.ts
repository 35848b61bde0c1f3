/** Fetches the runtime configuration: one file for each platform, concept, build and version of the app. */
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
const DEFAULT_TIMEOUT = 2000;

export async function appApi({ concept = '', timeout = DEFAULT_TIMEOUT }: ConfigRequest) {
  const platform = Platform.OS === 'ios' ? 'ios' : 'android';
  const build = PRODUCTION_BUILDS.includes(buildInfo.build) ? 'prod' : buildInfo.build;
  const path = `dist/${platform}/${encodeURIComponent(concept)}/${build}/config_${device.version}.json`;

  const address = `https://${settings.configHost}/${path}`;
  const answer = await withAbortTimeout((signal) => fetchFromHost(address, { signal }), timeout);
  // The body gets as long again: a stalled one must not leave the splash standing for ever.
  const body = await withAbortTimeout(() => answer.json(), timeout);
  if (answer.ok) return body as Partial<AppConfig>;
  throw createApiError(REACT_CONFIG_API_METHOD_NAME, answer, body);
}

/** Start-up never fails for want of the file: after two attempts the packaged defaults stand in for it. */
export function* handleConfig({ payload }: { payload: ConfigRequest }): SagaGenerator<void> {
  const defaults = getConceptLocalConfig(payload.concept ?? 'auralis');
  for (let attempt = 1; attempt <= 2; attempt++) {
    try {
      yield* put(configRequestSuccess({ ...defaults, ...(yield* call(appApi, payload)) }));
      return;
    } catch (error) {
      logForDeveloper(error);
      // the next attempt, or the defaults
    }
  }
  yield* put(configRequestSuccess(defaults));
}

/** For workers that can't do without the configuration. It is missing only when a remote file says so. */
export function* ensureConfiguration(payload: ConfigRequest): SagaGenerator<Partial<AppConfig>> {
  // The splash has asked for it.
  if ((yield* select(getConfigResponse)).fetching) {
    yield* take([GET_CONFIG_DATA.FULFILLED, GET_CONFIG_DATA.REJECTED]);
  }
  const { data } = yield* select(getConfigResponse);
  if (data.config === true) return data;
  const answer = yield* call(appApi, { concept: payload.concept });
  yield* put(configRequestSuccess(answer));
  return answer;
}

/** The message slot of empty pages has no request of its own: it only sees to the configuration. */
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
