/** Checks with the configuration whether this build is still supported, or must be updated first. */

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

const FIRST_TIMEOUT_MS = 2000;
const REFRESH_INTERVAL_MS = 30 * 60 * 1000;
const REFRESH_TIMEOUT_MS = 20_000;
/** Keeps the splash screen a little longer, so that the code of the first screen has time to load. */
const CHECK_DELAY_MS = 1000;

const createConfigRequest = (timeoutMs: number) =>
  configDataRequest({ concept: BUILD_CONCEPT, timeout: timeoutMs });
const createRefreshRequest = () => createConfigRequest(REFRESH_TIMEOUT_MS);

/** Returns NaN for an empty string, which `Number` would convert to 0. */
const parseBuildNumber = (build?: number | string) => Number(build || Number.NaN);

/**
 * Compares the build numbers as numbers, because as strings, "100" is less than "99". If one of them is missing or
 * invalid, returns false.
 */
const isBuildTooOld = (lastSupportedBuild?: number | string) =>
  parseBuildNumber(device.buildNumber) < parseBuildNumber(lastSupportedBuild);

/** Requests the configuration with a short timeout, because the splash screen waits for the response. */
export function triggerConfigApi(dispatch: Dispatch) {
  dispatch(configRequestInit());
  dispatch(createConfigRequest(FIRST_TIMEOUT_MS));
}

/**
 * Loads the configuration again from time to time, and checks each time whether this build is still supported.
 * `ischeckversion` is true after the first check. If `isAppReady` is true, the app may show its screens.
 */
export function useVersionCheck() {
  const dispatch = useDispatch();
  const configState = useSelector(getConfigResponse);
  const [isUpgradeRequired, setUpgradeRequired] = useState(false);
  const [ischeckversion, setVersionChecked] = useState(false);
  const [isAppReady, setAppReady] = useState(false);
  const isLocalConfigRefetched = useRef(false);

  useEffect(() => {
    const timer = setInterval(() => dispatch(createRefreshRequest()), REFRESH_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [dispatch]);

  // Checks every configuration, because a later one may end the support of this build.
  useEffect(() => {
    if (!configState.fetched || configState.fetching) return;
    if (configState.error) {
      setVersionChecked(true);
      setAppReady(false);
      return;
    }
    const { lastSupportedBuild, configEnv = 'local' } = configState.data;
    // "local" is the configuration in the app's package. It is used if the backend's configuration couldn't be loaded
    // in time. So request the backend's configuration once more.
    if (configEnv === 'local' && !isLocalConfigRefetched.current) {
      isLocalConfigRefetched.current = true;
      dispatch(createRefreshRequest());
    }
    setTimeout(() => {
      const isTooOld = isBuildTooOld(lastSupportedBuild);
      // Never reset, because this state only matters while `isAppReady` is false.
      if (isTooOld) setUpgradeRequired(true);
      setAppReady(!isTooOld);
      setVersionChecked(true);
    }, CHECK_DELAY_MS);
  }, [configState, dispatch]);

  return { configState, isAppReady, isUpgradeRequired, ischeckversion };
}
