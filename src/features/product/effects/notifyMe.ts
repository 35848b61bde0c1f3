import { put } from 'typed-redux-saga';
import { NOTIFY_ME_REQUEST } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { askAnonymously } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { notifyMe } from '../api/notifyMe';
import { type NotifyMeRequest, notifyMeFailure, notifyMeSuccess } from '../state/availability';

const always = () => true;

export const watchSubscribe = watch(
  NOTIFY_ME_REQUEST.START,
  'latest',
  function* notifyWatcher({ payload }: StartAction<NotifyMeRequest>) {
    try {
      const answer = yield* askAnonymously(notifyMe, payload, always);
      yield* put(notifyMeSuccess({ ...answer, email: payload.email }));
    } catch (error) {
      yield* put(notifyMeFailure(failureOf(error)));
    }
  },
);
