import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { DEPARTMENT_PAGE_REQUEST } from '@/config/actionTypes';
import { BUILD_CONCEPT } from '@/config/build';
import { getUserSegments } from '@/features/location/state/userSegments';
import { waitForConfiguration } from '@/services/configuration/fetchConfiguration';
import { ApiError, toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { type StartAction, watch } from '@/services/workers';
import { fetchDepartmentPage } from '../api/departmentPage';
import { departmentPageFailure, departmentPageSuccess } from '../state/departmentPages';

/**
 * Returns true if the backend has responded with an error. The request is only retried in this case. If there was no
 * response, the shopper has already waited long enough.
 */
const isErrorResponse = (error: unknown) => error instanceof ApiError;

function* loadDepartmentPage({ payload: { did } }: StartAction<{ did: string }>): SagaGenerator<void> {
  try {
    // The videos and product lists of the page read their settings from the configuration.
    yield* waitForConfiguration({ concept: BUILD_CONCEPT });
    const segments = yield* select(getUserSegments);
    const page = yield* requestAsShopper(fetchDepartmentPage, { did, segments }, isErrorResponse);
    yield* put(departmentPageSuccess({ ...page, did }));
  } catch (error) {
    yield* put(departmentPageFailure({ ...toApiFailure(error), did }));
  }
}

export const watchDepartmentPage = watch(DEPARTMENT_PAGE_REQUEST.START, 'every', loadDepartmentPage);
