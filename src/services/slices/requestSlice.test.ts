import { actionGroup } from '@/config/actionGroup';
import { createRequestActions, createRequestSlice } from './requestSlice';

const GROUP = actionGroup('TEST_REQUEST');
const { init, success } = createRequestActions<{ page: number }, string[]>(GROUP);
const reduce = createRequestSlice<string[] | null>(GROUP, { emptyData: null, keepDataOn: ['INIT'] });

test.each([
  ['the same query', init({ page: 1 }), ['shirt']],
  ['no query', init(), ['shirt']],
  ['another query', init({ page: 2 }), null],
  ['a submitted form', { ...init(), senderId: 'form' }, null],
])(
  'with keepDataOn, a new request only keeps the data of the same query: %s leaves %j',
  (_, newRequest, data) => {
    const loaded = [init({ page: 1 }), success(['shirt'])].reduce(reduce, undefined);
    expect(reduce(loaded, newRequest)).toMatchObject({ data, fetching: true });
  },
);
