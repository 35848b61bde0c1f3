import { createRequestActionTypes } from '@/config/createActionTypes';
import { createRequestActions, createRequestSlice } from './requestSlice';

const GROUP = createRequestActionTypes('TEST_REQUEST');
const { init, success } = createRequestActions<{ page: number }, string[]>(GROUP);
const reduce = createRequestSlice<string[] | null>(GROUP, { emptyData: null, keepDataOn: ['INIT'] });

test.each([
  ['the same query', ['shirt'], init({ page: 1 })],
  ['no query', ['shirt'], init()],
  ['another query', null, init({ page: 2 })],
  ['a submitted form', null, { ...init(), senderId: 'form' }],
])(
  'if the slice keeps its data during a new request, the data after a request with %s is %j',
  (_, data, newRequest) => {
    const loaded = [init({ page: 1 }), success(['shirt'])].reduce(reduce, undefined);
    expect(reduce(loaded, newRequest)).toMatchObject({ data, fetching: true });
  },
);
