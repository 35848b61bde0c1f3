/*
 * Tests the bar below a listing together with the real loading hook, the store and the dialogs.
 * Each test opens a listing path and moves a fake clock forward, so that loading, the delayed
 * spinner and the closing of a dialog happen at known times.
 */
import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { applyListingPath } from '@/features/search/state/listingPath';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { OverlayHost } from '@/ui/views/Overlay';
import { resetAppAndSandbox, simulateFault } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { useLoadListing } from '../listing/useLoadListing';
import { SortAndFilterBar } from './SortAndFilterBar';

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => jest.useRealTimers());

function Listing() {
  useLoadListing();
  return <SortAndFilterBar />;
}
/**
 * `Listing` is drawn only on its own route, so `useLoadListing` doesn't run on other routes.
 */
const Screen = () => <OverlayHost>{useRoute().name === 'Listing' && <Listing />}</OverlayHost>;

/**
 * The asynchronous variant also lets promises settle between the timers, which loading needs.
 */
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const isWaiting = () => screen.queryByLabelText('Loading') !== null;

test('a spinner appears only if the products for a new filter take long to load', async () => {
  await openRoute('Listing', { path: '/in/en/search?q=shirt' }, Screen);
  await pass(1000);
  const seen = [isWaiting()];
  screen.getByRole('button', { name: 'Filter' });
  // Delays only the next matching request, so it must be set after the first load and before the
  // new path.
  await simulateFault({ match: '/search?', times: 1, delayMs: 1000 });
  act(() => applyListingPath('/in/en/search?q=shirt&price=100,900'));
  // Looks 200, 400 and 1400 ms after the change. The spinner is expected only at 400 ms: before
  // that it is held back, and after that the products have arrived.
  for (const time of [200, 200, 1000]) {
    await pass(time);
    seen.push(isWaiting());
  }
  expect(seen).toEqual([false, false, true, false]);
  screen.getByRole('button', { name: 'Filter, applied' });
});

test('the chosen sort order and all active filters are marked in their dialogs', async () => {
  const path = '/in/en/search?q=shirt%3Acolor_uFilter%3Awhite&price=100,9000';
  const { store } = await openRoute('Listing', { path }, Screen);
  const sortBy = [
    { index: 'relevance', text: 'Relevance' },
    { index: 'price', text: 'Cheapest' },
  ];
  act(() => void store.dispatch(configRequestSuccess({ algolia: { sortBy } })));
  await pass(1000);
  const tap = (name: string) => act(async () => fireEvent.press(screen.getByRole('button', { name })));

  await tap('Sort');
  await act(async () => fireEvent.press(screen.getByRole('radio', { name: 'Cheapest' })));
  screen.getByRole('radio', { name: 'Cheapest', checked: true });
  // `SortBy` closes 150 ms after the choice. So the marked radio button could be checked first,
  // and the dialog is gone only now.
  await pass(1000);
  expect(screen.queryByRole('radio')).toBeNull();

  await tap('Filter, applied');
  const rows = screen.getAllByRole('button', { name: /, applied$/ });
  // The whole list is compared, so a mark on a facet without a filter would fail the test too.
  expect(rows.map(({ props }) => props.accessibilityLabel)).toEqual(['Color, applied', 'Price, applied']);
});
