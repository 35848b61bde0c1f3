import { useRoute } from '@react-navigation/native';
import { act, screen } from '@testing-library/react-native';
import { applyListingPath } from '@/features/search/state/listingPath';
import { fault, freshStart } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { useListing } from '../listing/useListing';
import { FilterBtn } from './FilterBtn';

beforeEach(async () => {
  jest.useFakeTimers();
  await freshStart();
});
afterEach(() => jest.useRealTimers());

function Listing() {
  useListing();
  return <FilterBtn />;
}
const Screen = () => useRoute().name === 'Listing' && <Listing />;

const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const isWaiting = () => screen.queryByLabelText('Loading') !== null;

test('a choice shows that it was heard until its products come, unless they come at once', async () => {
  await openRoute('Listing', { path: '/in/en/search?q=shirt' }, Screen);
  await pass(1000);
  const seen = [isWaiting()];
  screen.getByRole('button', { name: 'Filter' });
  await fault({ match: '/search?', times: 1, delayMs: 1000 });
  act(() => applyListingPath('/in/en/search?q=shirt&price=100,900'));
  for (const time of [200, 200, 1000]) {
    await pass(time);
    seen.push(isWaiting());
  }
  expect(seen).toEqual([false, false, true, false]);
  screen.getByRole('button', { name: 'Filter, in use' });
});
