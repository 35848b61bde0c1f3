import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { SESSION } from '@/config/actionTypes';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { leaveAppFor } from '../../../../jest/absence';
import { fault, freshStart, received } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import Category from './Category';
import Department from './Department';
import ShopInShop from './ShopInShop';
import UberHomePage from './UberHomePage';
import { useFreshPages } from './useFreshPages';

beforeEach(freshStart);
afterEach(() => jest.useRealTimers());

const open = (path: string) => act(async () => navigate(path));
const back = () => act(async () => navigationRef.goBack());

/** A page that only says what it is. */
const saying = (description: string, slotId?: string) => ({
  status: 200,
  body: {
    slots: [
      {
        slotId,
        components: [
          { componentId: 'strip', type: 'KVNCMSMessageCollectionComponent', messages: [{ description }] },
        ],
      },
    ],
  },
});

test.each([
  ['department', 'Department', { did: 'men' }, Department, 'pageId=men', 2],
  ['shop in the shop', 'ShopInShop', { sisid: 'one' }, ShopInShop, 'sis/one', 1],
  ['home page', 'UberHome', {}, UberHomePage, 'cmsPage/uberhomepage', 1],
] as const)(
  'a %s that could not be had comes when the shopper tries again',
  async (_, route, params, Page, match, times) => {
    await fault({ match, times, status: 500 });
    await fault({ match, ...saying('Here', 'auralisin-DeptPage-men-v2-Section1ASlot') });
    await openRoute(route, params, Page);
    fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
    await screen.findByText('Here');
  },
);

test('a department that could not be had is asked for when it is opened again, one that was had is not', async () => {
  await fault({ match: 'pageId=women', ...saying('Sarees', 'auralisin-DeptPage-women-v2-Section1ASlot') });
  await fault({ match: 'pageId=men', times: 2, status: 500 });
  await fault({ match: 'pageId=men', ...saying('Chinos', 'auralisin-DeptPage-men-v2-Section1ASlot') });
  await openRoute('Department', { did: 'women' }, Department);
  await screen.findByText('Sarees');

  await open('/in/en/department/men');
  await waitFor(() => expect(screen.queryByLabelText('Loading')).toBeNull());
  await back();
  await open('/in/en/department/men');
  await screen.findByText('Chinos');
  expect(screen.queryByText('Sarees')).toBeNull();
  await open('/in/en/department/women');
  screen.getByText('Sarees');
  expect(await received('pageId=women')).toHaveLength(1);
});

test.each([
  ['department', 'Department', { did: 'men' }, Department, 'pageId=men', 2],
  ['home page', 'UberHome', {}, UberHomePage, 'cmsPage/uberhomepage', 1],
] as const)(
  'a %s comes anew after more than an hour away from the app, and stays while there is no other',
  async (_, route, params, Page, match, times) => {
    const SLOT = 'auralisin-DeptPage-men-v2-Section1ASlot';
    await fault({ match, ...saying('Ends tonight', SLOT) });
    const { until } = await openRoute(route, params, () => {
      useFreshPages();
      return <Page />;
    });
    await screen.findByText('Ends tonight');
    leaveAppFor(50);
    expect(await received(match)).toHaveLength(1);
    await fault({ match, ...saying('New today', SLOT) });
    leaveAppFor(70);
    await screen.findByText('New today');

    await fault({ match, times, status: 500 });
    leaveAppFor(70);
    await act(() =>
      until(
        ({ uberHomePageReducer, departmentPageReducer }) =>
          uberHomePageReducer.error || departmentPageReducer.departments.men?.error,
      ),
    );
    screen.getByText('New today');
    expect(await received(match)).toHaveLength(2 + times);
  },
);

test('a department that was on its way to a guest is asked for again when somebody signs in', async () => {
  await fault({ match: 'pageId=men', delayMs: 60000 });
  const { store } = await openRoute('Department', { did: 'men' }, Department);
  await waitFor(async () => expect(await received('pageId=men')).toHaveLength(1));
  await fault({ match: 'pageId=men', ...saying('Chinos', 'auralisin-DeptPage-men-v2-Section1ASlot') });
  act(() => {
    store.dispatch({ type: SESSION.STARTED });
  });
  await screen.findByText('Chinos');
});

test('a shop in the shop shows its own page again after another one, and a new one when it is opened anew', async () => {
  await fault({ match: 'sis/one', times: 2, ...saying('One') });
  await fault({ match: 'sis/one', ...saying('One, changed') });
  await fault({ match: 'sis/two', ...saying('Two') });
  await openRoute('ShopInShop', { sisid: 'one' }, ShopInShop);
  await screen.findByText('One');
  await open('/in/en/sis/two');
  await screen.findByText('Two');
  expect(screen.queryByText('One')).toBeNull();
  await back();
  screen.getByText('One');
  await waitFor(async () => expect(await received('sis/one')).toHaveLength(2));

  await open('/in/en/sis/one');
  await screen.findAllByText('One, changed');
});

test('under a tab of the category page stands its own department or nothing', async () => {
  await fault({ match: 'shop/men', status: 500 });
  await openRoute('Category', {}, Category);
  await screen.findByText('Sarees');
  fireEvent.press(screen.getByText('Men'));
  await waitFor(() => expect(screen.queryByLabelText('Loading')).toBeNull());
  expect(screen.queryByText('Sarees')).toBeNull();

  // Tapped again, it is asked for again.
  fireEvent.press(screen.getByText('Men'));
  await screen.findByText('Chinos');
});
