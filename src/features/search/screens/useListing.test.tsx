import { useRoute } from '@react-navigation/native';
import { act, waitFor } from '@testing-library/react-native';
import { freshStart, received, sdkEvents } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { getUnbxdListingPageResponse } from '../state/listing';
import { applyListingPath } from '../state/listingPath';
import { useListing } from './useListing';

beforeEach(freshStart);

function Listing() {
  useListing();
  return null;
}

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
});
