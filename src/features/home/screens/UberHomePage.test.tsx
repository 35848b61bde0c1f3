import { type RouteProp, useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState, BackHandler, DeviceEventEmitter } from 'react-native';
import type { UnknownAction } from 'redux';
import { headerCartSuccess } from '@/features/basket/state/headerCart';
import { getCartCouponSuccess } from '@/features/content/state/cartCoupons';
import {
  getLiveOrderStatusSuccess,
  getOneClickCheckoutSuccess,
  getSegmentationBannerSuccess,
} from '@/features/content/state/homeWidgets';
import { rememberSearch } from '@/features/search/api/recentSearches';
import { parseListingPath } from '@/features/search/state/listingPath';
import { configRequestSuccess } from '@/services/configuration/configSelectors';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { HOME_PATH, type RouteName, type RouteParams, type Routes } from '@/services/navigation/routes';
import { preloadRequest } from '@/services/useRequest';
import { OverlayHost } from '@/ui/views/Overlay';
import { fault, freshStart, received, sdkEvents } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { categoryRequestSuccess } from '../state/departments';
import { homePage, setHomePageReloadFlag, uberHomePageResponse } from '../state/homePage';
import { canOfferCategories } from '../state/homePopups';
import { DepartmentCommonDrawer } from './DepartmentCommonDrawer';
import { HomeSlot } from './HomeSlot';
import UberHomePage from './UberHomePage';

// The iPhone that Jest plays has no back button.
jest.mock('react-native/Libraries/Utilities/BackHandler', () =>
  jest.requireActual('react-native/Libraries/Utilities/BackHandler.android'),
);

beforeEach(freshStart);
afterEach(() => jest.useRealTimers());

const PAGE = 'cmsPage/uberhomepage';
const page = { status: 200, body: { slots: [{ slotId: 'hero' }] } };

/** The navigator begins with a home route of its own, without a path. */
const isHome = ({ name, params }: RouteProp<Routes>) => name === 'UberHome' && params?.path === HOME_PATH;
const openHome = (first: RouteName = 'UberHome', params: RouteParams = { path: HOME_PATH }) =>
  openRoute(first, params, () => (isHome(useRoute<RouteProp<Routes>>()) ? <UberHomePage /> : null));

function lookElsewhere() {
  act(() => navigate('/in/en/cart'));
  act(() => navigationRef.goBack());
}

/** As the phone says it to whoever listens. */
function putAppAway() {
  for (const state of ['background', 'active'] as const) {
    act(() => {
      AppState.currentState = state;
      for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener(state);
    });
  }
}

test.each([
  ['from another screen', lookElsewhere],
  ['to the app', putAppAway],
])('a home page that could not be had is asked for again when the shopper returns %s', async (_, leave) => {
  await fault({ match: PAGE, status: 500 });
  await fault({ match: PAGE, ...page });
  const { until } = await openHome();
  await act(() => until(({ uberHomePageReducer }) => uberHomePageReducer.error));
  expect(screen.queryByText('What are you looking for?')).toBeNull();
  leave();
  await screen.findByText('What are you looking for?');
});

test('a home page that the start has asked for is not asked for again, unless it could not be had', async () => {
  await fault({ match: PAGE, ...page });
  const { store, until } = await openHome('Cart', {});
  const openAfterStart = async () => {
    preloadRequest(homePage, {}, store.dispatch);
    await until(({ uberHomePageReducer }) => uberHomePageReducer.fetched);
    act(() => navigate());
    await screen.findByText('What are you looking for?');
  };
  await openAfterStart();
  act(() => navigationRef.goBack());
  expect(await received(PAGE)).toHaveLength(1);
  await fault({ match: PAGE, status: 500 });
  await openAfterStart();
  await waitFor(async () => expect(await received(PAGE)).toHaveLength(3));
});

test('the back button leaves the app from the home page, whatever lies below it', async () => {
  const exit = jest.spyOn(BackHandler, 'exitApp').mockImplementation();
  await openHome('Cart', {});
  act(() => navigate());
  act(() => DeviceEventEmitter.emit('hardwareBackPress'));
  expect(exit).toHaveBeenCalledTimes(1);
  expect(navigationRef.getCurrentRoute()?.name).toBe('UberHome');
});

test('a home page that is there counts as seen at each return, and makes room only for that of another shopper', async () => {
  await fault({ match: PAGE, times: 2, ...page });
  const { store } = await openHome();
  await screen.findByText('What are you looking for?');
  lookElsewhere();
  expect(uberHomePageResponse(store.getState()).fetching).toBe(false);
  act(() => {
    store.dispatch(setHomePageReloadFlag(true));
  });
  await waitFor(async () => {
    expect(await received(PAGE)).toHaveLength(2);
    const looks = await sdkEvents('screenView');
    expect(looks.map(({ data }) => data.event_category)).toEqual(['UberHome', 'UberHome']);
  });
});

test('what widgets told of the shopper is over when they leave the home page', async () => {
  await fault({ match: PAGE, ...page });
  const { store } = await openHome();
  const told = [
    getLiveOrderStatusSuccess({ product: {} }),
    getOneClickCheckoutSuccess({ totalUnitCount: 1 }),
    getCartCouponSuccess({ promotions: [{}] }),
    getSegmentationBannerSuccess({ trendingBannerList: [{}] }),
  ];
  act(() => {
    told.map(store.dispatch);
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

test('the last searches on the home page lead to exactly their term, and are reported once', async () => {
  const term = 'shirt & tie?';
  await rememberSearch(term);
  const slot = { slotId: 'Tags', components: [{ type: 'KVNTagsComponent' }] };
  await openRoute('UberHome', {}, () =>
    useRoute().name === 'UberHome' ? <HomeSlot slot={slot} slotPosition={1} /> : null,
  );
  const tag = await screen.findByText(term);
  // Comes into view.
  fireEvent(tag, 'change', true);
  await waitFor(async () => expect(await sdkEvents('view_promotion')).toHaveLength(1));
  await act(async () => fireEvent.press(tag));
  const { path = '' }: RouteParams = navigationRef.getCurrentRoute()?.params ?? {};
  expect(parseListingPath(path).q).toBe(term);
  await waitFor(async () => {
    const told = (await sdkEvents()).filter(({ name }) => /promotion|uberHome/.test(name));
    expect(told.map(({ name }) => name)).toEqual(['view_promotion', 'uberHomepage']);
  });
});

test('the categories come by themselves, and lead in two steps to a page', async () => {
  const { store } = await openRoute('Cart', {}, () => (
    <OverlayHost>{useRoute().name === 'UberHome' && <DepartmentCommonDrawer page="UberHome" />}</OverlayHost>
  ));
  store.dispatch(configRequestSuccess({ enabledUHPDeptDialogue: true, uhpDeptTimerinSec: 1 }));
  act(() => navigate());
  fireEvent.press(await screen.findByRole('button', { name: 'Women' }));
  fireEvent.press(screen.getByRole('button', { name: 'Back' }));
  fireEvent.press(screen.getByRole('button', { name: 'Women' }));
  fireEvent.press(screen.getByRole('button', { name: 'Sarees' }));
  expect(navigationRef.getCurrentRoute()).toMatchObject({ name: 'Listing' });
  expect(canOfferCategories(store.getState())).toBe(false);
  act(() => navigationRef.goBack());
  expect(screen.queryByRole('button', { name: 'Sarees' })).toBeNull();
  await waitFor(async () =>
    expect((await sdkEvents('uberHomepage')).map(({ data }) => data.event_action)).toEqual([
      'Viewed',
      'Category1 Clicked',
      'Category1 Clicked',
      'Category2 Clicked',
    ]),
  );
});

test('whatever gets in the way of the categories starts their wait anew', async () => {
  jest.useFakeTimers();
  const { store } = await openRoute('UberHome', {}, () => (
    <OverlayHost>
      <DepartmentCommonDrawer page="UberHome" />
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
  const categories = categoryRequestSuccess([{ title: 'Women' }]);
  expect([
    await isOfferedAfter(900, configuration, categories),
    await isOfferedAfter(900, headerCartSuccess({ totalUnitCount: 1 })),
    await isOfferedAfter(900, headerCartSuccess({})),
    await isOfferedAfter(200),
  ]).toEqual([false, false, false, true]);
});
