import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useSelector } from 'react-redux';
import { navigationRef } from '@/services/navigation/navigation';
import { getUserResponse, userRequestSuccess } from '@/services/session/user';
import {
  getReceivedRequests,
  getSdkEvents,
  loadScenario,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
} from '../../../../jest/app';
import { holdResponse } from '../../../../jest/holdResponse';
import { openRoute } from '../../../../jest/route';
import { calculateTotals } from '../../../../sandbox/business/basket';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import PersonalWidget from './PersonalWidget';

beforeEach(resetAppAndSandbox);

const NAMES = ['CartAPI', 'LiveOrderStatusAPI', 'SegmentBannerAPI', 'SegmentPromotionsAPI'];

const Widget = ({ apiName }: { apiName: string }) => (
  <PersonalWidget
    component={{ apiName }}
    slot={{ slotId: apiName, components: [{ apiName }] }}
    slotPosition={1}
    page="UberHome"
  />
);

function Home() {
  const { name } = useRoute();
  const { fetched } = useSelector(getUserResponse);
  if (name !== 'UberHome' || !fetched) return null;
  return NAMES.map((apiName) => <Widget key={apiName} apiName={apiName} />);
}

test("the home page widgets show the shopper's data, and load it again at each visit", async () => {
  jest.spyOn(console, 'log').mockImplementation();
  await loadScenario('all-blocks');
  const [shopper] = sandboxData.shoppers;
  setStoredValues({
    loggedIn_access_token: issueTokens(shopper).access_token,
    _kvnub: 'cart',
    _kvnucity: 'PUNE',
  });
  const { store } = await openRoute('UberHome', {}, Home);
  act(() => {
    store.dispatch(userRequestSuccess({ uid: shopper?.uid }));
  });
  await screen.findByText('2 Items');
  const { total } = calculateTotals(sandboxData.carts[0]?.entries ?? [], shopper);
  screen.getByText(`₹ ${total.toLocaleString('en-IN')}`);
  await screen.findByText('Arriving today');
  const banner = await screen.findByTestId('uhp_segment_component_image');
  expect((await getReceivedRequests('segementComponents'))[0]?.url).toContain('city=PUNE');
  await screen.findByText('FULLPRICE10');

  const seen = async () =>
    (await getSdkEvents('view_promotion')).map(({ data }) => data.promotion_name).sort();
  const both = ['CartAPI-widget1', 'LiveOrderStatusAPI-widget1'];
  const [, order] = both;
  await waitFor(async () => expect(await seen()).toEqual(both));
  fireEvent.press(screen.getByText('View basket'));
  expect(navigationRef.getCurrentRoute()?.name).toBe('Cart');
  act(() => navigationRef.goBack());
  // The basket hasn't changed, so its view isn't reported again.
  await waitFor(async () => expect(await seen()).toEqual([...both, order]));
  const taps = await getSdkEvents('select_promotion');
  expect(taps.map(({ data }) => data.promotion_name)).toEqual(['CartAPI-widget1']);

  fireEvent.press(banner);
  expect(navigationRef.getCurrentRoute()?.name).toBe('Listing');
  act(() => navigationRef.goBack());

  // Another shopper signs in.
  act(() => {
    store.dispatch(userRequestSuccess({ uid: 'ravi' }));
  });
  await waitFor(async () =>
    expect(await getReceivedRequests('/users/ravi/uberHome/uberHomeCart')).not.toEqual([]),
  );
});

test.each([
  ['with numbers', { value: 1444.5 }, 0, ['0 days', '₹ 1,444.5']],
  ['with texts instead of numbers', { value: '1,499.00' }, '2-3', ['2-3 days', '₹ 1,499.00']],
  ['without a total and a delivery estimate', undefined, undefined, ['₹ ']],
])('the home page can show a basket %s', async (_, totalPrice, deliveryEstimate, facts) => {
  setStoredValues({ _kvnub: 'cart' });
  const body = { totalUnitCount: 1, product: { name: 'Beads' }, totalPrice, deliveryEstimate };
  await simulateFault({ match: 'uberHomeCart', status: 200, body });
  const { store } = await openRoute('UberHome', {}, Home);
  act(() => {
    store.dispatch(userRequestSuccess({}));
  });
  await screen.findByText('1 Item');
  expect(screen.getAllByText(/^₹|days$/).map(({ props }) => props.children)).toEqual(facts);
});

test('after a restart of the app, a widget keeps its last height until it has loaded', async () => {
  setStoredValues({ _kvnub: 'cart' });
  await simulateFault({ match: 'uberHomeCart', times: 2, status: 200, body: { totalUnitCount: 1 } });
  const openHome = () => openRoute('UberHome', {}, () => useRoute().params && <Widget apiName="CartAPI" />);
  const getFrame = () => screen.getByTestId('CartAPI_widget');
  await openHome();
  await screen.findByText('1 Item');
  fireEvent(getFrame(), 'layout', { nativeEvent: { layout: { height: 300 } } });
  screen.unmount();

  const releaseResponse = holdResponse('uberHomeCart');
  await openHome();
  await waitFor(() => expect(getFrame()).toHaveStyle({ minHeight: 300 }));
  await act(releaseResponse);
  await screen.findByText('1 Item');
  expect(getFrame()).toHaveStyle({ minHeight: 0 });
});

test('the widgets send no requests for a guest without a basket', async () => {
  const { store, until } = await openRoute('UberHome', {}, Home);
  act(() => {
    store.dispatch(userRequestSuccess({}));
  });
  // The last widget has finished.
  await act(() => until(({ cartCouponsReducer }) => cartCouponsReducer.fetched));
  expect(await getReceivedRequests('/uberHome/')).toEqual([]);
});
