import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { getListingPriceRange } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { applyListingPath } from '@/features/search/state/listingPath';
import { resetAppAndSandbox, simulateFault } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { useLoadListing } from '../listing/useLoadListing';
import { PriceFilter } from './PriceFilter';

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => jest.useRealTimers());

const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const facet = { name: 'Price', facetName: 'price', value: [], matchRate: 1, position: 0 };

test("the price slider has the price range of the latest response, and its handles can't cross", async () => {
  let isOpen = false;
  function Listing() {
    useLoadListing();
    return isOpen && <PriceFilter facet={facet} onBack={jest.fn()} onClose={jest.fn()} />;
  }
  const Screen = () => useRoute().name === 'Listing' && <Listing />;
  const { store } = await openRoute('Listing', { path: '/in/en/search?q=*' }, Screen);
  await pass(1000);
  const before = getListingPriceRange(store.getState());

  await simulateFault({ match: '/search?', times: 1, delayMs: 1000 });
  isOpen = true;
  act(() => applyListingPath('/in/en/search?q=t-shirt'));
  await pass(2000);
  const { max = 0 } = getListingPriceRange(store.getState());
  expect(max).toBeLessThan(before.max ?? 0);

  const action = { nativeEvent: { actionName: 'decrement' } };
  fireEvent(screen.getByTestId('price_right_slider'), 'accessibilityAction', action);
  await pass(1000);
  const [, highest] = getFilterData(store.getState()).price;
  expect(Number(highest)).toBe(Math.round(max - max / 20));

  // A handle that is dragged too far stops at the other one.
  const lower = screen.getByTestId('price_left_slider');
  fireEvent(lower, 'responderGrant', { nativeEvent: { pageX: 0 } });
  fireEvent(lower, 'responderRelease', { nativeEvent: { pageX: 9000 } });
  await pass(1000);
  expect(getFilterData(store.getState()).price).toEqual([highest, highest]);
});
