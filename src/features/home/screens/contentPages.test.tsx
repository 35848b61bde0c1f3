import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { SESSION } from '@/config/actionTypes';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { VisibilitySensor } from '@/ui/views/VisibilitySensor';
import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { simulateAbsence } from '../../../../jest/simulateAbsence';
import Category from './Category';
import Department from './Department';
import HomeScreen from './HomeScreen';
import ShopInShop from './ShopInShop';
import { useRefreshContentAfterAbsence } from './useRefreshContentAfterAbsence';

beforeEach(resetAppAndSandbox);
afterEach(() => jest.useRealTimers());

const open = (path: string) => act(async () => navigate(path));
const back = () => act(async () => navigationRef.goBack());

/** Creates a response with a page that only contains this text. */
const createPage = (description: string, slotId?: string) => ({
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
  ['shop-in-shop', 'ShopInShop', { sisid: 'one' }, ShopInShop, 'sis/one', 1],
  ['home page', 'UberHome', {}, HomeScreen, 'cmsPage/uberhomepage', 1],
] as const)(
  'a %s that failed to load appears after a tap on "Try again"',
  async (_, route, params, Page, match, times) => {
    await simulateFault({ match, times, status: 500 });
    await simulateFault({ match, ...createPage('Here', 'auralisin-DeptPage-men-v2-Section1ASlot') });
    await openRoute(route, params, Page);
    fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
    await screen.findByText('Here');
  },
);

test('on a department page, the fourth slot is rendered when the shopper scrolls close to it', async () => {
  const names = ['Section0ASlot', 'Section1ASlot', 'MainBannerSlot', 'Section2ASlot'];
  const slots = names.flatMap((name) => createPage(name, `auralisin-DeptPage-men-v2-${name}`).body.slots);
  await simulateFault({ match: 'pageId=men', status: 200, body: { slots } });
  await openRoute('Department', { did: 'men' }, Department);
  await screen.findByText('MainBannerSlot');
  expect(screen.queryByText('Section2ASlot')).toBeNull();
  fireEvent(screen.UNSAFE_getAllByType(VisibilitySensor).at(-1), 'change', true);
  await screen.findByText('Section2ASlot');
});

test('a department is requested again at the next visit only if it has failed to load', async () => {
  await simulateFault({
    match: 'pageId=women',
    ...createPage('Sarees', 'auralisin-DeptPage-women-v2-Section1ASlot'),
  });
  await simulateFault({ match: 'pageId=men', times: 2, status: 500 });
  await simulateFault({
    match: 'pageId=men',
    ...createPage('Chinos', 'auralisin-DeptPage-men-v2-Section1ASlot'),
  });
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
  expect(await getReceivedRequests('pageId=women')).toHaveLength(1);
});

test.each([
  ['department', 'Department', { did: 'men' }, Department, 'pageId=men', 2],
  ['home page', 'UberHome', {}, HomeScreen, 'cmsPage/uberhomepage', 1],
] as const)(
  'a %s is refreshed after an hour away from the app, and keeps its content if that fails',
  async (_, route, params, Page, match, times) => {
    const SLOT = 'auralisin-DeptPage-men-v2-Section1ASlot';
    await simulateFault({ match, ...createPage('Ends tonight', SLOT) });
    const { until } = await openRoute(route, params, () => {
      useRefreshContentAfterAbsence();
      return <Page />;
    });
    await screen.findByText('Ends tonight');
    simulateAbsence(50);
    expect(await getReceivedRequests(match)).toHaveLength(1);
    await simulateFault({ match, ...createPage('New today', SLOT) });
    simulateAbsence(70);
    await screen.findByText('New today');

    await simulateFault({ match, times, status: 500 });
    simulateAbsence(70);
    await act(() =>
      until(
        ({ uberHomePageReducer, departmentPageReducer }) =>
          uberHomePageReducer.error || departmentPageReducer.departments.men?.error,
      ),
    );
    screen.getByText('New today');
    expect(await getReceivedRequests(match)).toHaveLength(2 + times);
  },
);

test('if a guest signs in while a department is loading, the department is requested again', async () => {
  await simulateFault({ match: 'pageId=men', delayMs: 60000 });
  const { store } = await openRoute('Department', { did: 'men' }, Department);
  await waitFor(async () => expect(await getReceivedRequests('pageId=men')).toHaveLength(1));
  await simulateFault({
    match: 'pageId=men',
    ...createPage('Chinos', 'auralisin-DeptPage-men-v2-Section1ASlot'),
  });
  act(() => {
    store.dispatch({ type: SESSION.STARTED });
  });
  await screen.findByText('Chinos');
});

test('going back to a shop-in-shop page shows its old content at once, and requests it again', async () => {
  await simulateFault({ match: 'sis/one', times: 2, ...createPage('One') });
  await simulateFault({ match: 'sis/one', ...createPage('One, changed') });
  await simulateFault({ match: 'sis/two', ...createPage('Two') });
  await openRoute('ShopInShop', { sisid: 'one' }, ShopInShop);
  await screen.findByText('One');
  await open('/in/en/sis/two');
  await screen.findByText('Two');
  expect(screen.queryByText('One')).toBeNull();
  await back();
  screen.getByText('One');
  await waitFor(async () => expect(await getReceivedRequests('sis/one')).toHaveLength(2));

  await open('/in/en/sis/one');
  await screen.findAllByText('One, changed');
});

test("if a tab of the category page can't be loaded, it doesn't show the content of another tab", async () => {
  await simulateFault({ match: 'shop/men', status: 500 });
  await openRoute('Category', {}, Category);
  await screen.findByText('Sarees');
  fireEvent.press(screen.getByText('Men'));
  await waitFor(() => expect(screen.queryByLabelText('Loading')).toBeNull());
  expect(screen.queryByText('Sarees')).toBeNull();

  // A tap on the selected tab requests its page again.
  fireEvent.press(screen.getByText('Men'));
  await screen.findByText('Chinos');
});
