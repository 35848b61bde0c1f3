import { call, put, race, type SagaGenerator, take } from 'typed-redux-saga';
import { NOTIFY_ME_REQUEST } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { requestAnonymously } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { sendNotifyMeRequest } from '../api/notifyMe';
import { type NotifyMeRequest, notifyMeFailure, notifyMeSuccess } from '../state/availability';

const shouldRetryAnyError = () => true;

function* requestBackInStockEmail(request: NotifyMeRequest): SagaGenerator<void> {
  try {
    const response = yield* requestAnonymously(sendNotifyMeRequest, request, shouldRetryAnyError);
    yield* put(notifyMeSuccess({ ...response, email: request.email }));
  } catch (error) {
    yield* put(notifyMeFailure(toApiFailure(error)));
  }
}

/**
 * Asks the backend to send an email when a product is back in stock. If the shopper chooses another size or product,
 * the request is cancelled. Otherwise, its response would be shown for the new choice.
 */
export const watchNotifyMe = watch(
  NOTIFY_ME_REQUEST.START,
  'latest',
  function* notifyWatcher({ payload }: StartAction<NotifyMeRequest>) {
    yield* race({ sent: call(requestBackInStockEmail, payload), cancelled: take(NOTIFY_ME_REQUEST.INIT) });
  },
);

/** Names under which the web shop uses this code. */
export { watchNotifyMe as watchSubscribe };
