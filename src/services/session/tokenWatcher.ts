/**
 * Requests an anonymous token when the action `tokenStart` is dispatched. The app's own requests don't need this action,
 * because `requestAsShopper` gets their token.
 */
import { call, put } from 'typed-redux-saga';
import { GET_TOKEN_DATA } from '@/config/actionTypes';
import { toApiFailure } from '../http';
import { watchAcrossSessions } from '../workers';
import { requestAnonymousToken, tokenFailure, tokenSuccess } from './tokens';

export const watchToken = watchAcrossSessions(
  GET_TOKEN_DATA.START,
  'every',
  function* handleToken({ payload }: { payload: { retryApi?: number } }) {
    try {
      yield* put(tokenSuccess(yield* call(requestAnonymousToken, payload)));
    } catch (error) {
      yield* put(tokenFailure(toApiFailure(error)));
    }
  },
);
