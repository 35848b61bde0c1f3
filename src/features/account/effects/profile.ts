import { call, put } from 'typed-redux-saga';
import { GET_PROFILE, UPDATE_PROFILE } from '@/config/actionTypes';
import { showDeveloper } from '@/platform/log';
import { ApiError } from '@/services/http';
import { askAsShopper } from '@/services/session/shopper';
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
  function* getProfileDetails({ payload, isRenewal }: StartAction<{ userId?: string }>) {
    try {
      yield* put(getProfileSuccess(yield* askAsShopper(getProfileApi, payload)));
    } catch (error) {
      if (isRenewal) throw error;
      showDeveloper(error);
      const words = error instanceof Error && error.message;
      yield* put(getProfileFailure({ message: words || 'Something went wrong. Please try again later.' }));
    }
  },
);

/** Carries no token, so none is renewed. */
export const watchUpdateProfile = watch(
  UPDATE_PROFILE.START,
  'every',
  function* updateProfileDetails({ payload }: StartAction<ProfileUpdate>) {
    try {
      yield* put(updateProfileSuccess(yield* call(updateProfileApi, payload)));
    } catch (error) {
      showDeveloper(error);
      const unread = { status: 'error', message: 'Failed to parse error response' } as const;
      yield* put(updateProfileFailure(error instanceof ApiError ? error.record : unread));
    }
  },
);
