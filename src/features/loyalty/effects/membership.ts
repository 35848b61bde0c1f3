import { call, put } from 'typed-redux-saga';
import {
  CHECK_MEMBERSHIP_EXIST,
  GET_MEMBERSHIP_STATIC_TEXT,
  GET_RELATIONSHIPS,
  MEMBERSHIP_INFO,
  MEMBERSHIP_PROFILE,
  OFFLINE_COUPONS,
} from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { createRequestWorker, type StartAction, watch, watchAcrossSessions } from '@/services/workers';
import {
  fetchMembershipCheck,
  fetchMembershipInfo,
  fetchMembershipProfile,
  fetchMembershipStaticText,
  fetchOfflineCoupons,
  fetchRelationships,
} from '../api/membership';
import { getMembershipStaticTextFailure, getMembershipStaticTextSuccess } from '../state/membership';

export const watchMembershipInfo = watch(
  MEMBERSHIP_INFO.START,
  'every',
  createRequestWorker(MEMBERSHIP_INFO, fetchMembershipInfo),
);

export const watchMembershipProfile = watch(
  MEMBERSHIP_PROFILE.START,
  'every',
  createRequestWorker(MEMBERSHIP_PROFILE, fetchMembershipProfile),
);

export const watchMembershipCheck = watch(
  CHECK_MEMBERSHIP_EXIST.START,
  'every',
  createRequestWorker(CHECK_MEMBERSHIP_EXIST, fetchMembershipCheck),
);

export const watchOfflineCoupons = watch(
  OFFLINE_COUPONS.START,
  'every',
  createRequestWorker(OFFLINE_COUPONS, fetchOfflineCoupons),
);

export const watchGetRelationships = watch(
  GET_RELATIONSHIPS.START,
  'every',
  createRequestWorker(GET_RELATIONSHIPS, fetchRelationships),
);

export const watchGetMembershipStaticText = watchAcrossSessions(
  GET_MEMBERSHIP_STATIC_TEXT.START,
  'every',
  function* getMembershipStaticTextDetails({ payload }: StartAction<{ componentId: string }>) {
    const { componentId } = payload;
    try {
      const text = yield* call(fetchMembershipStaticText, payload);
      if (text.componentId !== componentId) throw new Error('The response contains another text');
      yield* put(getMembershipStaticTextSuccess(text));
    } catch (error) {
      yield* put(getMembershipStaticTextFailure({ ...toApiFailure(error), componentId }));
    }
  },
);

/** Names under which the web shop uses this code. */
export { watchMembershipCheck as watchCheckMembershipExist };
