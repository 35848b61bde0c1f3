import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { getUnbxdListingPageResponse } from '@/features/search/state/listing';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { navigationRef } from '@/services/navigation/navigation';
import { OverlayHost } from '@/ui/views/Overlay';
import { resetAppAndSandbox } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { SubCategories } from '../listing/SubCategories';
import { useListing } from '../listing/useListing';
import { FilterBtn } from './FilterBtn';
import { FilterModal } from './FilterModal';
import { InlineFilters } from './InlineFilters';
import { PendingFiltersProvider } from './PendingFilters';
import { SelectedFilters } from './SelectedFilters';
import { SortBy } from './SortBy';

beforeEach(resetAppAndSandbox);

const ignore = () => {};
const filter = (facet?: string) => <FilterModal selectedFacet={facet} onClose={ignore} />;
const inline = <InlineFilters openFilter={ignore} />;

const SHIRTS = '/in/en/search?q=shirt';
const PRICE = '&price=100,900&range=0,4999';
const DISCOUNT = '&discount=20,100';

/** Taps in a part of a listing, and the path of the listing that they open. */
const TAPS: [path: string, taps: (string | RegExp)[], newPath: string, part: ReactElement][] = [
  [`${SHIRTS}%3Aindex%3Aprice`, ['Relevance'], SHIRTS, <SortBy onClose={ignore} />],
  [SHIRTS + PRICE + DISCOUNT, ['Clear'], SHIRTS + DISCOUNT, filter('price')],
  [SHIRTS + PRICE + DISCOUNT, ['Clear'], SHIRTS + PRICE, filter('percentageDiscount')],
  [SHIRTS, ['Discount', /^Less than 10%/], `${SHIRTS}&discount=0,10`, filter()],
  [`${SHIRTS}%3Acolor_uFilter%3Ared${PRICE}`, ['Clear All'], SHIRTS, filter()],
  [`${SHIRTS}%3Acolor_uFilter%3Awhite${PRICE}`, ['white'], SHIRTS + PRICE, <SelectedFilters />],
  [
    '/in/en/c/women?discount=20,100',
    ['Ethnic Wear'],
    '/in/en/c/women-ethnic?discount=20,100',
    <SubCategories />,
  ],
  [SHIRTS + PRICE, ['Women'], `${SHIRTS}%3AallCategories%3Awomen${PRICE}`, <SubCategories />],
  [
    SHIRTS,
    ['M', 'L', 'M', 'Discount', '10% and above', '20% and above', 'Apply Filters'],
    `${SHIRTS}%3AsizeAll_uFilter%3AL${DISCOUNT}`,
    inline,
  ],
  // Quick filters that aren't applied yet survive when a filter is removed, but not when one is chosen in the dialog.
  [
    SHIRTS + PRICE,
    ['M', '₹100 - ₹900', 'Apply Filters'],
    `${SHIRTS}%3AsizeAll_uFilter%3AM`,
    <>
      {inline}
      <SelectedFilters />
    </>,
  ],
  [
    SHIRTS,
    ['M', 'Filter', 'Discount', /^Less than 10%/, /^See All/, 'Apply Filters'],
    `${SHIRTS}&discount=0,10`,
    <>
      {inline}
      <FilterBtn />
    </>,
  ],
];
test.each(TAPS)('in the listing %s, taps on %j lead to the listing %s', async (path, taps, newPath, part) => {
  function Listing() {
    useListing();
    return <PendingFiltersProvider>{part}</PendingFiltersProvider>;
  }
  const { store, until } = await openRoute('Listing', { path }, () => (
    <OverlayHost>{useRoute().name === 'Listing' && <Listing />}</OverlayHost>
  ));
  await act(() => until((state) => getUnbxdListingPageResponse(state).data.asPath === path));
  act(() => {
    store.dispatch(
      configRequestSuccess({ algolia: { sortBy: [{ index: 'relevance', text: 'Relevance' }] } }),
    );
  });
  for (const name of taps) await act(async () => fireEvent.press(screen.getByText(name)));
  expect(navigationRef.getCurrentRoute()?.params).toMatchObject({ path: newPath });
});
