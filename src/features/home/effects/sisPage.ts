import { put, type SagaGenerator } from 'typed-redux-saga';
import { SIS_PAGE_REQUEST } from '@/config/actionTypes';
import { BUILD_CONCEPT } from '@/config/build';
import { getOrLoadConfiguration } from '@/services/configuration/fetchConfiguration';
import { toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watchAcrossSessions } from '@/services/workers';
import { sisPageApi } from '../api/sisPage';
import { sisPageFailure, sisPageSuccess } from '../state/sisPage';

function* handleSisPage({ payload }: StartAction<{ sisid: string }>): SagaGenerator<void> {
  try {
    // The videos and product lists of the page read their settings from the configuration.
    yield* getOrLoadConfiguration({ concept: BUILD_CONCEPT });
    const page = yield* requestAsShopper(sisPageApi, payload);
    yield* put(sisPageSuccess(page));
  } catch (error) {
    yield* put(sisPageFailure(toApiFailure(error)));
  }
}

export const watchSisPage = watchAcrossSessions(SIS_PAGE_REQUEST.START, 'latest', handleSisPage);
