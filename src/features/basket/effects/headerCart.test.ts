import { BUILD_CONCEPT } from 'build:concept';
import { waitFor } from '@testing-library/react-native';
import { fault, freshStart, remember, startApp } from '../../../../jest/app';
import { stored } from '../../../../jest/storage';
import { makeCart } from '../../../../sandbox/world';
import { getHeaderCart, getHeaderCartResponse, headerCartInit } from '../state/headerCart';

const refused = (type: string, reason: string) => ({ status: 400, body: { errors: [{ type, reason }] } });

beforeEach(freshStart);

test.each([
  ['counts what is in it', {}, 3, true],
  ['forgets one that the services lost', refused('CartError', 'notFound'), undefined, false],
  ['keeps one that they only refuse', refused('ForbiddenError', 'notFound'), undefined, true],
])('the basket icon %s', async (_, answer, totalUnitCount, isKept) => {
  const cart = makeCart(BUILD_CONCEPT);
  cart.entries.push({ code: '1', quantity: 2 }, { code: '2', quantity: 1 });
  remember({ _kvnub: cart.guid });
  const { store } = startApp();
  await fault({ match: 'entry-count', ...answer });
  store.dispatch(headerCartInit());
  store.dispatch(getHeaderCart({ country: 'in', lang: 'en', concept: BUILD_CONCEPT }));
  await waitFor(() => expect(getHeaderCartResponse(store.getState()).fetched).toBe(isKept));
  await waitFor(() => expect(stored.has('_kvnub')).toBe(isKept));
  expect(getHeaderCartResponse(store.getState()).data.totalUnitCount).toBe(totalUnitCount);
});
