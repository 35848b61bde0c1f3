/** Uses the configuration to decide whether this build may show its screens, or must be updated first. */

import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from 'redux';
import { BUILD_CONCEPT } from '@/config/build';
import { device } from '@/platform/device';
import {
  configDataRequest,
  configRequestInit,
  getConfigResponse,
} from '../services/configuration/configSelectors';

const START_TIMEOUT_MS = 2000;
const POLL_INTERVAL_MS = 30 * 60 * 1000;
const POLL_TIMEOUT_MS = 20_000;
/** The splash screen stays at least this long, so that the code of the first screen has time to load. */
const DECISION_DELAY_MS = 1000;

const createConfigRequest = (timeoutMs: number) =>
  configDataRequest({ concept: BUILD_CONCEPT, timeout: timeoutMs });
const createPollRequest = () => createConfigRequest(POLL_TIMEOUT_MS);

/** Returns NaN for an empty text, which `Number` would turn into 0. */
const parseBuildNumber = (build?: number | string) => Number(build || Number.NaN);

/**
 * Compares the build numbers as numbers, because as texts, "100" is less than "99". If one of them is missing or
 * invalid, returns false.
 */
const isBuildTooOld = (lastSupportedBuild?: number | string) =>
  parseBuildNumber(device.buildNumber) < parseBuildNumber(lastSupportedBuild);

/** Requests the configuration with a short timeout, because the splash screen waits for the response. */
export function triggerConfigApi(dispatch: Dispatch) {
  dispatch(configRequestInit());
  dispatch(createConfigRequest(START_TIMEOUT_MS));
}

/**
 * Returns whether the app may show its screens (`isAppReady`) or must be updated first (`isUpgradeRequired`). Both are
 * decided when `ischeckversion` is true.
 */
export function useConfigurationGate() {
  const dispatch = useDispatch();
  const configState = useSelector(getConfigResponse);
  const [isUpgradeRequired, setUpgradeRequired] = useState(false);
  const [ischeckversion, setVersionChecked] = useState(false);
  const [isAppReady, setAppReady] = useState(false);
  const isLocalConfigRefetched = useRef(false);

  useEffect(() => {
    const timer = setInterval(() => dispatch(createPollRequest()), POLL_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [dispatch]);

  // Checks every response, because a later configuration may end the support of this build.
  useEffect(() => {
    if (!configState.fetched || configState.fetching) return;
    if (configState.error) {
      setVersionChecked(true);
      setAppReady(false);
      return;
    }
    const { lastSupportedBuild, configEnv = 'local' } = configState.data;
    // If the current configuration couldn't be loaded in time, the packaged one is used. Then the app tries once more.
    if (configEnv === 'local' && !isLocalConfigRefetched.current) {
      isLocalConfigRefetched.current = true;
      dispatch(createPollRequest());
    }
    setTimeout(() => {
      const tooOld = isBuildTooOld(lastSupportedBuild);
      if (tooOld) setUpgradeRequired(true);
      setAppReady(!tooOld);
      setVersionChecked(true);
    }, DECISION_DELAY_MS);
  }, [configState, dispatch]);

  return { configState, isAppReady, isUpgradeRequired, ischeckversion };
}
