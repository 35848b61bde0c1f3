import { call, put } from 'typed-redux-saga';
import {
  CHECK_MEMBERSHIP_EXIST,
  GET_MEMBERSHIP_STATIC_TEXT,
  GET_RELATIONSHIPS,
  MEMBERSHIP_INFO,
  MEMBERSHIP_PROFILE,
  OFFLINE_COUPONS,
} from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { requestWorker, type StartAction, watch, watchForAnyone } from '@/services/workers';
import {
  checkMembershipExistApi,
  getMembershipStaticTextApi,
  getRelationshipsApi,
  membershipInfoApi,
  membershipProfileApi,
  offlineCouponsApi,
} from '../api/membership';
import { getMembershipStaticTextFailure, getMembershipStaticTextSuccess } from '../state/membership';

export const watchMembershipInfo = watch(
  MEMBERSHIP_INFO.START,
  'every',
  requestWorker(MEMBERSHIP_INFO, membershipInfoApi),
);

export const watchMembershipProfile = watch(
  MEMBERSHIP_PROFILE.START,
  'every',
  requestWorker(MEMBERSHIP_PROFILE, membershipProfileApi),
);

export const watchCheckMembershipExist = watch(
  CHECK_MEMBERSHIP_EXIST.START,
  'every',
  requestWorker(CHECK_MEMBERSHIP_EXIST, checkMembershipExistApi),
);

export const watchOfflineCoupons = watch(
  OFFLINE_COUPONS.START,
  'every',
  requestWorker(OFFLINE_COUPONS, offlineCouponsApi),
);

export const watchGetRelationships = watch(
  GET_RELATIONSHIPS.START,
  'every',
  requestWorker(GET_RELATIONSHIPS, getRelationshipsApi),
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
