import { type RouteProp, useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState, BackHandler, DeviceEventEmitter } from 'react-native';
import type { UnknownAction } from 'redux';
import { headerCartSuccess } from '@/features/basket/state/headerCart';
import { cartCouponsSuccess } from '@/features/content/state/cartCoupons';
import {
  basketSummarySuccess,
  liveOrderStatusSuccess,
  segmentationBannerSuccess,
} from '@/features/content/state/homeWidgets';
import { addRecentSearch } from '@/features/search/api/recentSearches';
import { parseListingPath } from '@/features/search/state/listingPath';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { HOME_PATH, type RouteName, type RouteParams, type Routes } from '@/services/navigation/routes';
import { preloadRequest } from '@/services/useRequest';
import { OverlayHost } from '@/ui/views/Overlay';
import { getReceivedRequests, getSdkEvents, resetAppAndSandbox, simulateFault } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { storeCategories } from '../state/departments';
import { getHomePageState, homePage, setHomePageReloadFlag } from '../state/homePage';
import { canOpenCategorySheet } from '../state/homePopups';
import { DepartmentSheetForPage } from './DepartmentSheetForPage';
import HomeScreen from './HomeScreen';
import { HomeSlot } from './HomeSlot';

// Jest simulates an iPhone, which has no Back button.
jest.mock('react-native/Libraries/Utilities/BackHandler', () =>
  jest.requireActual('react-native/Libraries/Utilities/BackHandler.android'),
);

beforeEach(resetAppAndSandbox);
afterEach(() => jest.useRealTimers());

const PAGE = 'cmsPage/uberhomepage';
const page = { status: 200, body: { slots: [{ slotId: 'hero' }] } };

/** The navigator starts with a home route of its own, which has no path. */
const isHome = ({ name, params }: RouteProp<Routes>) => name === 'UberHome' && params?.path === HOME_PATH;
const openHome = (first: RouteName = 'UberHome', params: RouteParams = { path: HOME_PATH }) =>
  openRoute(first, params, () => (isHome(useRoute<RouteProp<Routes>>()) ? <HomeScreen /> : null));

function openAndCloseBasket() {
  act(() => navigate('/in/en/cart'));
  act(() => navigationRef.goBack());
}

/** Sends the app to the background and back, as the phone reports it. */
function leaveAndReopenApp() {
  for (const state of ['background', 'active'] as const) {
    act(() => {
      AppState.currentState = state;
      for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener(state);
    });
  }
}

test.each([
  ['from another screen', openAndCloseBasket],
  ['to the app', leaveAndReopenApp],
])('after an error, the home page is loaded again when the shopper returns %s', async (_, leave) => {
  await simulateFault({ match: PAGE, status: 500 });
  await simulateFault({ match: PAGE, ...page });
  const { until } = await openHome();
  await act(() => until(({ uberHomePageReducer }) => uberHomePageReducer.error));
  expect(screen.queryByText('What are you looking for?')).toBeNull();
  leave();
  await screen.findByText('What are you looking for?');
});

test('a preloaded home page is only requested again if the preloading has failed', async () => {
  await simulateFault({ match: PAGE, ...page });
  const { store, until } = await openHome('Cart', {});
  const openAfterStart = async () => {
    preloadRequest(homePage, {}, store.dispatch);
    await until(({ uberHomePageReducer }) => uberHomePageReducer.fetched);
    act(() => navigate());
    await screen.findByText('What are you looking for?');
  };
  await openAfterStart();
  act(() => navigationRef.goBack());
  expect(await getReceivedRequests(PAGE)).toHaveLength(1);
  await simulateFault({ match: PAGE, status: 500 });
  await openAfterStart();
  await waitFor(async () => expect(await getReceivedRequests(PAGE)).toHaveLength(3));
});

test('on the home page, the Back button closes the app, even if there is a page below', async () => {
  const exit = jest.spyOn(BackHandler, 'exitApp').mockImplementation();
  await openHome('Cart', {});
  act(() => navigate());
  act(() => DeviceEventEmitter.emit('hardwareBackPress'));
  expect(exit).toHaveBeenCalledTimes(1);
  expect(navigationRef.getCurrentRoute()?.name).toBe('UberHome');
});

test('each visit to the home page is reported, but only the reload flag makes it reload', async () => {
  await simulateFault({ match: PAGE, times: 2, ...page });
  const { store } = await openHome();
  await screen.findByText('What are you looking for?');
  openAndCloseBasket();
  expect(getHomePageState(store.getState()).fetching).toBe(false);
  act(() => {
    store.dispatch(setHomePageReloadFlag(true));
  });
  await waitFor(async () => {
    expect(await getReceivedRequests(PAGE)).toHaveLength(2);
    const screenViews = await getSdkEvents('screenView');
    expect(screenViews.map(({ data }) => data.event_category)).toEqual(['UberHome', 'UberHome']);
  });
});

test("when the shopper leaves the home page, the data of the page's widgets is removed", async () => {
  await simulateFault({ match: PAGE, ...page });
  const { store } = await openHome();
  const responses = [
    liveOrderStatusSuccess({ product: {} }),
    basketSummarySuccess({ totalUnitCount: 1 }),
    cartCouponsSuccess({ promotions: [{}] }),
    segmentationBannerSuccess({ trendingBannerList: [{}] }),
  ];
  act(() => {
    responses.map(store.dispatch);
  });
  act(() => navigate('/in/en/cart'));
  const { liveOrderStatusReducer, oneClickCheckoutReducer, cartCouponsReducer, segmentationBannerReducer } =
    store.getState();
  expect(
    [liveOrderStatusReducer, oneClickCheckoutReducer, cartCouponsReducer, segmentationBannerReducer].map(
      ({ data }) => data,
    ),
  ).toEqual([{}, {}, {}, {}]);
});

test('a tap on a recent search repeats it exactly, and the list of searches is reported once', async () => {
  const term = 'shirt & tie?';
  await addRecentSearch(term);
  const slot = { slotId: 'Tags', components: [{ type: 'KVNTagsComponent' }] };
  await openRoute('UberHome', {}, () =>
    useRoute().name === 'UberHome' ? <HomeSlot slot={slot} slotPosition={1} /> : null,
  );
  const tag = await screen.findByText(term);
  // The tag becomes visible.
  fireEvent(tag, 'change', true);
  await waitFor(async () => expect(await getSdkEvents('view_promotion')).toHaveLength(1));
  await act(async () => fireEvent.press(tag));
  const { path = '' }: RouteParams = navigationRef.getCurrentRoute()?.params ?? {};
  expect(parseListingPath(path).q).toBe(term);
  await waitFor(async () => {
    const events = (await getSdkEvents()).filter(({ name }) => /promotion|uberHome/.test(name));
    expect(events.map(({ name }) => name)).toEqual(['view_promotion', 'uberHomepage']);
  });
});

test('the category sheet opens by itself, and leads to a product list in two steps', async () => {
  const { store } = await openRoute('Cart', {}, () => (
    <OverlayHost>{useRoute().name === 'UberHome' && <DepartmentSheetForPage page="UberHome" />}</OverlayHost>
  ));
  store.dispatch(configRequestSuccess({ enabledUHPDeptDialogue: true, uhpDeptTimerinSec: 1 }));
  act(() => navigate());
  fireEvent.press(await screen.findByRole('button', { name: 'Women' }));
  fireEvent.press(screen.getByRole('button', { name: 'Back' }));
  fireEvent.press(screen.getByRole('button', { name: 'Women' }));
  fireEvent.press(screen.getByRole('button', { name: 'Sarees' }));
  expect(navigationRef.getCurrentRoute()).toMatchObject({ name: 'Listing' });
  expect(canOpenCategorySheet(store.getState())).toBe(false);
  act(() => navigationRef.goBack());
  expect(screen.queryByRole('button', { name: 'Sarees' })).toBeNull();
  await waitFor(async () =>
    expect((await getSdkEvents('uberHomepage')).map(({ data }) => data.event_action)).toEqual([
      'Viewed',
      'Category1 Clicked',
      'Category1 Clicked',
      'Category2 Clicked',
    ]),
  );
});

test("if the category sheet can't open for a while, its delay starts again afterwards", async () => {
  jest.useFakeTimers();
  const { store } = await openRoute('UberHome', {}, () => (
    <OverlayHost>
      <DepartmentSheetForPage page="UberHome" />
    </OverlayHost>
  ));
  const isOfferedAfter = async (time: number, ...actions: UnknownAction[]) => {
    await act(async () => {
      actions.map(store.dispatch);
      await jest.advanceTimersByTimeAsync(time);
    });
    return screen.queryByText('Women') !== null;
  };
  const configuration = configRequestSuccess({ enabledUHPDeptDialogue: true, uhpDeptTimerinSec: 1000 });
  const categories = storeCategories([{ title: 'Women' }]);
  expect([
    await isOfferedAfter(900, configuration, categories),
    await isOfferedAfter(900, headerCartSuccess({ totalUnitCount: 1 })),
    await isOfferedAfter(900, headerCartSuccess({})),
    await isOfferedAfter(200),
  ]).toEqual([false, false, false, true]);
});
