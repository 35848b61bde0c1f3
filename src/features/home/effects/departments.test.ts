import { resetAppAndSandbox, simulateFault, startApp } from '../../../../jest/app';
import { departmentsInit, departmentsStart, getDepartmentsDataResponse } from '../state/departments';

const beds = [{ title: 'Beds', url: '/in/en/c/beds' }];
const expired = { status: 401, body: { errors: [{ type: 'InvalidTokenError' }] } };

beforeEach(resetAppAndSandbox);

test.each([
  [
    'succeeds with departments and categories',
    [{ status: 200, body: { departments: beds, categories: beds } }],
    beds,
    beds,
    false,
  ],
  ['succeeds with categories only', [{ status: 200, body: { categories: beds } }], [], beds, false],
  ['fails if the response contains neither', [{ status: 200, body: {} }], [], [], true],
  ['fails if the backend also rejects the new token', [expired, expired], [], [], true],
])('loading the departments %s', async (_, responses, departments, categories, isFailure) => {
  for (const response of responses) await simulateFault({ match: 'cmsPage/getDepartment', ...response });
  const { store, until } = startApp();
  store.dispatch(departmentsInit());
  store.dispatch(departmentsStart());
  await until(({ getDepartmentsReducer }) => !getDepartmentsReducer.fetching);
  const { error, ...lists } = getDepartmentsDataResponse(store.getState());
  expect(lists).toMatchObject({ departments, categories });
  expect(Boolean(error)).toBe(isFailure);
});
