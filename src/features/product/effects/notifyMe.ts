import { call, put, race, type SagaGenerator, take } from 'typed-redux-saga';
import { NOTIFY_ME_REQUEST } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { requestAnonymously } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { notifyMe } from '../api/notifyMe';
import { type NotifyMeRequest, notifyMeFailure, notifyMeSuccess } from '../state/availability';

const shouldRetry = () => true;

function* sendSubscription(request: NotifyMeRequest): SagaGenerator<void> {
  try {
    const answer = yield* requestAnonymously(notifyMe, request, shouldRetry);
    yield* put(notifyMeSuccess({ ...answer, email: request.email }));
  } catch (error) {
    yield* put(notifyMeFailure(toApiFailure(error)));
  }
}

/** Another size or product begins anew: a late answer would count as its own. */
export const watchSubscribe = watch(
  NOTIFY_ME_REQUEST.START,
  'latest',
  function* notifyWatcher({ payload }: StartAction<NotifyMeRequest>) {
    yield* race({ told: call(sendSubscription, payload), anew: take(NOTIFY_ME_REQUEST.INIT) });
  },
);
