import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { getListingPageResponse } from '@/features/search/state/listing';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { navigationRef } from '@/services/navigation/navigation';
import { OverlayHost } from '@/ui/views/Overlay';
import { resetAppAndSandbox } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { SubCategories } from '../listing/SubCategories';
import { useLoadListing } from '../listing/useLoadListing';
import { FilterModal } from './FilterModal';
import { PendingFiltersProvider } from './PendingFilters';
import { QuickFilters } from './QuickFilters';
import { SelectedFilters } from './SelectedFilters';
import { SortAndFilterBar } from './SortAndFilterBar';
import { SortBy } from './SortBy';

beforeEach(resetAppAndSandbox);

const doNothing = () => {};
const filterDialog = (facet?: string) => <FilterModal initialFacetName={facet} onClose={doNothing} />;
const quickFilters = <QuickFilters openFilter={doNothing} />;

const SHIRTS = '/in/en/search?q=shirt';
const PRICE = '&price=100,900&range=0,4999';
const DISCOUNT = '&discount=20,100';

const TAPS: [
  what: string,
  path: string,
  taps: (string | RegExp)[],
  newPath: string,
  partOfListing: ReactElement,
][] = [
  [
    'the default sort order is chosen',
    `${SHIRTS}%3Aindex%3Aprice`,
    ['Relevance'],
    SHIRTS,
    <SortBy onClose={doNothing} />,
  ],
  ['the price is cleared', SHIRTS + PRICE + DISCOUNT, ['Clear'], SHIRTS + DISCOUNT, filterDialog('price')],
  [
    'the discount is cleared',
    SHIRTS + PRICE + DISCOUNT,
    ['Clear'],
    SHIRTS + PRICE,
    filterDialog('percentageDiscount'),
  ],
  ['a discount is chosen', SHIRTS, ['Discount', /^Less than 10%/], `${SHIRTS}&discount=0,10`, filterDialog()],
  [
    'all filters are cleared',
    `${SHIRTS}%3Acolor_uFilter%3Ared${PRICE}`,
    ['Clear All'],
    SHIRTS,
    filterDialog(),
  ],
  [
    'the chip of a colour is tapped',
    `${SHIRTS}%3Acolor_uFilter%3Awhite${PRICE}`,
    ['white'],
    SHIRTS + PRICE,
    <SelectedFilters />,
  ],
  [
    'a subcategory of a category is opened',
    '/in/en/c/women?discount=20,100',
    ['Ethnic Wear'],
    '/in/en/c/women-ethnic?discount=20,100',
    <SubCategories />,
  ],
  [
    'a category is chosen in a search',
    SHIRTS + PRICE,
    ['Women'],
    `${SHIRTS}%3AallCategories%3Awomen${PRICE}`,
    <SubCategories />,
  ],
  [
    'several quick filters are chosen and applied',
    SHIRTS,
    ['M', 'L', 'M', 'Discount', '10% and above', '20% and above', 'Apply Filters'],
    `${SHIRTS}%3AsizeAll_uFilter%3AL${DISCOUNT}`,
    quickFilters,
  ],
  [
    'another filter is removed before the quick filters are applied',
    SHIRTS + PRICE,
    ['M', '₹100 - ₹900', 'Apply Filters'],
    `${SHIRTS}%3AsizeAll_uFilter%3AM`,
    <>
      {quickFilters}
      <SelectedFilters />
    </>,
  ],
  [
    'a choice in the filter dialog replaces the quick filters',
    SHIRTS,
    ['M', 'Filter', 'Discount', /^Less than 10%/, /^See All/, 'Apply Filters'],
    `${SHIRTS}&discount=0,10`,
    <>
      {quickFilters}
      <SortAndFilterBar />
    </>,
  ],
];
test.each(TAPS)(
  'the path of the listing is updated when %s',
  async (_, path, taps, newPath, partOfListing) => {
    function Listing() {
      useLoadListing();
      return <PendingFiltersProvider>{partOfListing}</PendingFiltersProvider>;
    }
    const { store, until } = await openRoute('Listing', { path }, () => (
      <OverlayHost>{useRoute().name === 'Listing' && <Listing />}</OverlayHost>
    ));
    await act(() => until((state) => getListingPageResponse(state).data.asPath === path));
    act(() => {
      store.dispatch(
        configRequestSuccess({ algolia: { sortBy: [{ index: 'relevance', text: 'Relevance' }] } }),
      );
    });
    for (const name of taps) await act(async () => fireEvent.press(screen.getByText(name)));
    expect(navigationRef.getCurrentRoute()?.params).toMatchObject({ path: newPath });
  },
);
