import { useRoute } from '@react-navigation/native';
import { act, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider, useSelector } from 'react-redux';
import {
  getUnbxdCategoryData,
  getUnbxdListingPageResponse,
  unbxdListingPage,
} from '@/features/search/state/listing';
import { applyListingPath } from '@/features/search/state/listingPath';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { freshStart, received, sdkEvents } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { useListing } from './useListing';

beforeEach(freshStart);

/** Says which category it is and how many products it has. */
function Summary() {
  const { name = '' } = useSelector(getUnbxdCategoryData).data;
  const { products = [] } = useSelector(getUnbxdListingPageResponse).data.response ?? {};
  return <Text>{`${name}: ${products.length}`}</Text>;
}

const Listing = () => (
  <Provider store={useListing()}>
    <Summary />
  </Provider>
);

/** The test's navigator has this on every route, and starts at home. */
const Screen = () => useRoute().name === 'Listing' && <Listing />;

/** The pages that the search service was asked for, and how often the listing was reported as looked at. */
const told = async () => ({
  pages: (await received('products.search.example')).map(({ url }) => new URL(url).searchParams.get('page')),
  looks: (await sdkEvents('screenView')).length,
});

test.each([
  ['/in/en/search?q=shirt', { pages: ['1'], looks: 1 }, { pages: ['1', '1'], looks: 2 }],
  ['/in/en/search?q=shirt&p=1', { pages: ['2'], looks: 0 }, { pages: ['2', '1'], looks: 1 }],
])('%s is asked for and reported, and again once it is narrowed', async (path, opened, narrowed) => {
  const { until } = await openRoute('Listing', { path }, Screen);
  const loaded = (asPath: string) =>
    act(() => until((state) => getUnbxdListingPageResponse(state).data.asPath === asPath));
  await loaded(path);
  await waitFor(async () => expect(await told()).toEqual(opened));

  const cheap = '/in/en/search?q=shirt&price=100,900';
  act(() => applyListingPath(cheap));
  await loaded(cheap);
  await waitFor(async () => expect(await told()).toEqual(narrowed));

  // The same choice once more is no other listing.
  act(() => applyListingPath(cheap));
  await waitFor(async () => expect(await told()).toEqual({ ...narrowed, pages: [...narrowed.pages, '1'] }));
});

test('a category opened over another starts anew, and the one below comes back with all its pages', async () => {
  const { store } = await openRoute('Listing', { path: '/in/en/c/women' }, Screen);
  await screen.findByText('Women: 12');
  act(() => {
    store.dispatch(unbxdListingPage({ p: 1 }));
  });
  await screen.findByText('Women: 24');

  act(() => navigate('/in/en/c/men'));
  screen.getByText(': 0');
  await screen.findByText('Men: 12');
  act(() => navigationRef.goBack());
  screen.getByText('Women: 24');
  await waitFor(async () => expect((await told()).pages).toEqual(['1', '2', '1', '2']));
  const visits = await sdkEvents('EVENT_CATEGORY_CLICK');
  expect(visits.map(({ data }) => data.mo_category_type)).toEqual(['women', 'men', 'women']);
});
