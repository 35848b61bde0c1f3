import { call, put, select } from 'typed-redux-saga';
import { GET_MEMBERSHIP_STATIC_TEXT, MEMBERSHIP_INFO, MEMBERSHIP_PROFILE } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { getUserInfo } from '@/services/session/user';
import { requestWorker, type StartAction, watch, watchForAnyone } from '@/services/workers';
import { getMembershipStaticTextApi, membershipInfoApi, membershipProfileApi } from '../api/membership';
import { getMembershipStaticTextFailure, getMembershipStaticTextSuccess } from '../state/membership';

export const watchMembershipInfo = watch(
  MEMBERSHIP_INFO.START,
  'every',
  requestWorker(MEMBERSHIP_INFO, membershipInfoApi),
);

const askForProfile = requestWorker(MEMBERSHIP_PROFILE, membershipProfileApi);
export const watchMembershipProfile = watch(
  MEMBERSHIP_PROFILE.START,
  'every',
  function* getMembershipProfileDetails({ type }) {
    const { uid: userId } = yield* select(getUserInfo);
    yield* askForProfile({ type, payload: { userId } });
  },
);

export const watchGetMembershipStaticText = watchForAnyone(
  GET_MEMBERSHIP_STATIC_TEXT.START,
  'every',
  function* getMembershipStaticTextDetails({ payload }: StartAction<{ componentId: string }>) {
    const { componentId } = payload;
    try {
      const text = yield* call(getMembershipStaticTextApi, payload);
      if (text.componentId !== componentId) throw new Error('Another text than the one asked for');
      yield* put(getMembershipStaticTextSuccess(text));
    } catch (error) {
      yield* put(getMembershipStaticTextFailure({ ...failureOf(error), componentId }));
    }
  },
);
