import { put, type SagaGenerator } from 'typed-redux-saga';
import { DEPARTMENT } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { watchAcrossSessions } from '@/services/workers';
import { fetchDepartments } from '../api/departments';
import { departmentsFailure, storeCategories, storeDepartments } from '../state/departments';

/**
 * Loads the shop's departments and categories. The response may contain only one of the two lists. If it contains
 * neither, the request counts as failed.
 */
function* loadDepartments(): SagaGenerator<void> {
  try {
    const { departments, categories } = yield* requestAsShopper(fetchDepartments, {});
    if (departments) yield* put(storeDepartments(departments));
    if (categories) yield* put(storeCategories(categories));
    if (!departments && !categories) throw new Error('The response contains no departments');
  } catch (error) {
    yield* put(departmentsFailure(toApiFailure(error)));
  }
}

export const watchDepartments = watchAcrossSessions(DEPARTMENT.START, 'every', loadDepartments);

/** Names under which the web shop uses this code. */
export { loadDepartments as handleGetDepartmentsPage, watchDepartments as watchGetDepartmentsPage };
