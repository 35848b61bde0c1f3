import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { FacetRecord } from '@/features/search/state/facets';
import { getFilterData } from '@/features/search/state/filter';
import { getSdkEvents, resetAppAndSandbox } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { useLoadListing } from '../listing/useLoadListing';
import { OtherFacetFilter, SizeFilter } from './FacetFilters';

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => jest.useRealTimers());

const facet = (facetName: string, ...values: string[]): FacetRecord => ({
  name: facetName,
  facetName,
  value: values.map((key) => ({ key, count: 1 })),
  matchRate: 1,
  position: 0,
});

test.each([
  ['all size facets', SizeFilter, 'sizeAll_uFilter', ['sizeAll_uFilter', 'shoesize_uFilter']],
  ['a single facet', OtherFacetFilter, 'fit_uFilter', ['fit_uFilter']],
])('"Clear All" removes the filters of %s, and reports each facet', async (_, Page, facetName, cleared) => {
  function Listing() {
    useLoadListing();
    return <Page facet={facet(facetName)} onBack={jest.fn()} onClose={jest.fn()} />;
  }
  const Screen = () => useRoute().name === 'Listing' && <Listing />;
  const chosen = ['sizeAll_uFilter', 'shoesize_uFilter', 'fit_uFilter'];
  const q = `shirt${chosen.map((name) => `:${name}:M`).join('')}`;
  const { store } = await openRoute('Listing', { path: `/in/en/search?q=${q}` }, Screen);
  await act(async () => fireEvent.press(screen.getByText('Clear All')));

  const left = chosen.filter((name) => !cleared.includes(name));
  expect(Object.keys(getFilterData(store.getState()).q.facets ?? {})).toEqual(left);
  const reports = await getSdkEvents('productFilter');
  expect(reports.map(({ data }) => data.event_action)).toEqual(
    cleared.map((name) => `filter removed ${name}`),
  );
});

test('a brand is found by a part of its name, chosen with one tap and removed with the next', async () => {
  const brands = facet('manufacturerName_uFilter', ...Array.from('abcdefghijk'), 'Mirellika');
  function Listing() {
    useLoadListing();
    return <OtherFacetFilter facet={brands} onBack={jest.fn()} onClose={jest.fn()} />;
  }
  const Screen = () => useRoute().name === 'Listing' && <Listing />;
  const { store } = await openRoute('Listing', { path: '/in/en/search?q=shirt' }, Screen);
  fireEvent.changeText(screen.getByTestId('search-box-input'), 'ELLI');
  expect(screen.getAllByRole('checkbox')).toHaveLength(1);
  for (const chosen of [['Mirellika'], undefined]) {
    await act(async () => fireEvent.press(screen.getByRole('checkbox')));
    expect(getFilterData(store.getState()).q.facets?.manufacturerName_uFilter).toEqual(chosen);
  }
  const reports = await getSdkEvents('productFilter');
  expect(reports.map(({ data }) => data.event_action)).toEqual([
    'filter applied manufacturerName_uFilter',
    'filter removed manufacturerName_uFilter',
  ]);
});
