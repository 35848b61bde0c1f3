import { fault, freshStart } from '../../jest/app';
import { commerceRequest } from './http';

beforeEach(freshStart);

test('what a service writes as null reads like what it leaves out', async () => {
  const body = { firstName: null, addresses: [{ line1: 'Lake View Road', line2: null }] };
  await fault({ match: 'users/current', status: 200, body });
  expect(await commerceRequest({ path: 'users/current' })).toStrictEqual({
    firstName: undefined,
    addresses: [{ line1: 'Lake View Road', line2: undefined }],
  });
});
