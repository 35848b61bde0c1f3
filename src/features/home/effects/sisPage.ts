import { put, type SagaGenerator } from 'typed-redux-saga';
import { SIS_PAGE_REQUEST } from '@/config/actionTypes';
import { BUILD_CONCEPT } from '@/config/build';
import { ensureConfiguration } from '@/services/configuration/fetchConfiguration';
import { failureOf } from '@/services/http';
import { askAsShopper } from '@/services/session/shopper';
import { type StartAction, watchForAnyone } from '@/services/workers';
import { sisPageApi } from '../api/sisPage';
import { sisPageFailure, sisPageSuccess } from '../state/sisPage';

function* handleSisPage({ payload }: StartAction<{ sisid: string }>): SagaGenerator<void> {
  try {
    yield* ensureConfiguration({ concept: BUILD_CONCEPT });
    yield* put(sisPageSuccess(yield* askAsShopper(sisPageApi, payload)));
  } catch (error) {
    yield* put(sisPageFailure(failureOf(error)));
  }
}

export const watchSisPage = watchForAnyone(SIS_PAGE_REQUEST.START, 'latest', handleSisPage);
