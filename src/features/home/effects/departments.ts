import { put, type SagaGenerator } from 'typed-redux-saga';
import { DEPARTMENT } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { watchAcrossSessions } from '@/services/workers';
import { getDepartmentsApi } from '../api/departments';
import {
  departmentRequestFailure,
  categoryRequestSuccess as storeCategories,
  PDPcategoryRequestSuccess as storeDepartments,
} from '../state/departments';

/**
 * Loads the shop's departments and categories. The response may contain only one of the two lists. If it contains
 * neither, the request counts as failed.
 */
function* handleGetDepartmentsPage(): SagaGenerator<void> {
  try {
    const { departments, categories } = yield* requestAsShopper(getDepartmentsApi, {});
    if (departments) yield* put(storeDepartments(departments));
    if (categories) yield* put(storeCategories(categories));
    if (!departments && !categories) throw new Error('The response contains no departments');
  } catch (error) {
    yield* put(departmentRequestFailure(toApiFailure(error)));
  }
}

export const watchGetDepartmentsPage = watchAcrossSessions(
  DEPARTMENT.START,
  'every',
  handleGetDepartmentsPage,
);
