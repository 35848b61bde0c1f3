import { put, type SagaGenerator } from 'typed-redux-saga';
import { DEPARTMENT } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { askAsShopper } from '@/services/session/shopper';
import { watchForAnyone } from '@/services/workers';
import { getDepartmentsApi } from '../api/departments';
import {
  categoryRequestSuccess,
  departmentRequestFailure,
  PDPcategoryRequestSuccess,
} from '../state/departments';

/** An answer may bring departments, categories or both. One without either must not leave the request open. */
function* handleGetDepartmentsPage(): SagaGenerator<void> {
  try {
    const { departments, categories } = yield* askAsShopper(getDepartmentsApi, {});
    if (departments) yield* put(PDPcategoryRequestSuccess(departments));
    if (categories) yield* put(categoryRequestSuccess(categories));
    if (!departments && !categories) throw new Error('No departments in the answer');
  } catch (error) {
    yield* put(departmentRequestFailure(failureOf(error)));
  }
}

export const watchGetDepartmentsPage = watchForAnyone(DEPARTMENT.START, 'every', handleGetDepartmentsPage);
