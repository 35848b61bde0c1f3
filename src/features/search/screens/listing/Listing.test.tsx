import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { rememberSearch } from '@/features/search/api/recentSearches';
import { applyListingPath } from '@/features/search/state/listingPath';
import { LayerHost } from '@/ui/views/Layer';
import { fault, freshStart, received } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import Listing from './Listing';

beforeEach(freshStart);

const Screen = () => <LayerHost>{useRoute().name === 'Listing' && <Listing />}</LayerHost>;
const SEARCH = '/search?';
/** What the search service was asked for, one after the other. */
const asked = async (parameter: 'page' | 'q') =>
  (await received(SEARCH)).map(({ url }) => new URL(url).searchParams.get(parameter));

test('the end of the list brings more for as long as there is any, after a failure only when asked to', async () => {
  await fault({ match: 'page=2', status: 503 });
  await openRoute('Listing', { path: '/in/en/search?q=shirt' }, Screen);
  const again = await screen.findByText('Try again');
  const reachEnd = () => fireEvent(screen.getByTestId('plpList_main_container'), 'endReached');
  reachEnd();
  fireEvent.press(again);
  await waitFor(async () => expect(await asked('page')).toEqual(['1', '2', '2', '3']));
  await waitFor(() => expect(screen.queryByLabelText('Loading')).toBeNull());
  reachEnd();

  act(() => applyListingPath('/in/en/search?q=dress'));
  await waitFor(async () => expect((await asked('page'))[4]).toBe('1'));
});

test('a listing without products leads on: to another try, and to what was searched for before', async () => {
  await rememberSearch('shirt & tie?');
  await fault({ match: SEARCH, status: 503 });
  await openRoute('Listing', { path: '/in/en/search?q=zzzz' }, Screen);
  fireEvent.press(await screen.findByText('Try again'));
  await waitFor(() => expect(screen.queryByText('Try again')).toBeNull());
  fireEvent.press(await screen.findByText('shirt & tie?'));
  await waitFor(async () => expect(await asked('q')).toEqual(['zzzz', 'zzzz', 'shirt & tie?']));
});
