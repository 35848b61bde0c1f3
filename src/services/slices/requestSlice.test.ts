import { createRequestActionTypes } from '@/config/createActionTypes';
import { createRequestActions, createRequestSlice } from './requestSlice';

const GROUP = createRequestActionTypes('TEST_REQUEST');
const { init, success } = createRequestActions<{ page: number }, string[]>(GROUP);
const reduce = createRequestSlice<string[] | null>(GROUP, { emptyData: null, keepDataOn: ['INIT'] });

test.each([
  ['keeps its data during a new request with the same query', ['shirt'], init({ page: 1 })],
  ['keeps its data during a new request without a query', ['shirt'], init()],
  ['removes its data when a request with another query starts', null, init({ page: 2 })],
  ['removes its data when a form is submitted', null, { ...init(), senderId: 'form' }],
])('a slice with `keepDataOn` %s', (_, data, newRequest) => {
  const loaded = [init({ page: 1 }), success(['shirt'])].reduce(reduce, undefined);
  expect(reduce(loaded, newRequest)).toMatchObject({ data, fetching: true });
});
