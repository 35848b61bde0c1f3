import { fault, freshStart, startApp } from '../../../../jest/app';
import {
  departmentDataRequest,
  getDepartmentRequestInit,
  getDepartmentsDataResponse,
} from '../state/departments';

const beds = [{ title: 'Beds', url: '/in/en/c/beds' }];
const expired = { status: 401, body: { errors: [{ type: 'InvalidTokenError' }] } };

beforeEach(freshStart);

test.each([
  ['both lists', [{ status: 200, body: { departments: beds, categories: beds } }], beds, beds, false],
  ['one list', [{ status: 200, body: { categories: beds } }], [], beds, false],
  ['neither', [{ status: 200, body: {} }], [], [], true],
  ['a refusal that a new token does not help', [expired, expired], [], [], true],
])('the request for the departments ends with %s', async (_, answers, departments, categories, isFailure) => {
  for (const answer of answers) await fault({ match: 'cmsPage/getDepartment', ...answer });
  const { store, until } = startApp();
  store.dispatch(getDepartmentRequestInit());
  store.dispatch(departmentDataRequest());
  await until(({ getDepartmentsReducer }) => !getDepartmentsReducer.fetching);
  const { error, ...lists } = getDepartmentsDataResponse(store.getState());
  expect(lists).toMatchObject({ departments, categories });
  expect(Boolean(error)).toBe(isFailure);
});
