import { put, type SagaGenerator } from 'typed-redux-saga';
import { DEPARTMENT } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { watchAcrossSessions } from '@/services/workers';
import { getDepartmentsApi } from '../api/departments';
import {
  categoryRequestSuccess,
  departmentRequestFailure,
  PDPcategoryRequestSuccess,
} from '../state/departments';

/** An answer may bring departments, categories or both. One without either must not leave the request open. */
function* handleGetDepartmentsPage(): SagaGenerator<void> {
  try {
    const { departments, categories } = yield* requestAsShopper(getDepartmentsApi, {});
    if (departments) yield* put(PDPcategoryRequestSuccess(departments));
    if (categories) yield* put(categoryRequestSuccess(categories));
    if (!departments && !categories) throw new Error('No departments in the answer');
  } catch (error) {
    yield* put(departmentRequestFailure(toApiFailure(error)));
  }
}

export const watchGetDepartmentsPage = watchAcrossSessions(
  DEPARTMENT.START,
  'every',
  handleGetDepartmentsPage,
);
