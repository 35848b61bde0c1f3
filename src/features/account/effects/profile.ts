import { call, put } from 'typed-redux-saga';
import { GET_PROFILE, UPDATE_PROFILE } from '@/config/actionTypes';
import { logForDeveloper } from '@/platform/log';
import { ApiError } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { getProfileApi } from '../api/profile';
import { updateProfileApi } from '../api/webShop';
import {
  getProfileFailure,
  getProfileSuccess,
  type ProfileUpdate,
  updateProfileFailure,
  updateProfileSuccess,
} from '../state/profile';

export const watchGetProfile = watch(
  GET_PROFILE.START,
  'every',
  function* getProfileDetails({ payload, isBackgroundRefresh }: StartAction<{ userId?: string }>) {
    try {
      yield* put(getProfileSuccess(yield* requestAsShopper(getProfileApi, payload)));
    } catch (error) {
      // Keep the old profile. The watcher only logs the error.
      if (isBackgroundRefresh) throw error;
      logForDeveloper(error);
      const message = error instanceof Error && error.message;
      yield* put(getProfileFailure({ message: message || 'Something went wrong. Please try again later.' }));
    }
  },
);

/** Sends no token, because the cookies of the web shop identify the shopper. */
export const watchUpdateProfile = watch(
  UPDATE_PROFILE.START,
  'every',
  function* updateProfileDetails({ payload }: StartAction<ProfileUpdate>) {
    try {
      yield* put(updateProfileSuccess(yield* call(updateProfileApi, payload)));
    } catch (error) {
      logForDeveloper(error);
      const noResponse = { status: 'error', message: 'Failed to parse error response' } as const;
      yield* put(updateProfileFailure(error instanceof ApiError ? error.record : noResponse));
    }
  },
);
