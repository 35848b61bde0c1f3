/** Fetches an anonymous token on request. Workers that need one fetch it themselves. */
import { call, put } from 'typed-redux-saga';
import { GET_TOKEN_DATA } from '@/config/actionTypes';
import { toApiFailure } from '../http';
import { watchAcrossSessions } from '../workers';
import { tokenApi, tokenFailure, tokenSuccess } from './tokens';

export const watchToken = watchAcrossSessions(
  GET_TOKEN_DATA.START,
  'every',
  function* handleToken({ payload }: { payload: { retryApi?: number } }) {
    try {
      yield* put(tokenSuccess(yield* call(tokenApi, payload)));
    } catch (error) {
      yield* put(tokenFailure(toApiFailure(error)));
    }
  },
);
