import { useRoute } from '@react-navigation/native';
import { act, screen, waitFor } from '@testing-library/react-native';
import { useSelector } from 'react-redux';
import { navigate, navigationRef } from '@/app/navigation/navigation';
import { getUserResponse, userRequestSuccess } from '@/features/auth/state/user';
import { freshStart, received, remember, scenario, sdkEvents } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { issueTokens } from '../../../../sandbox/tokens';
import { world } from '../../../../sandbox/world';
import KVNAPIComponent from './KVNAPIComponent';

beforeEach(freshStart);

const NAMES = ['CartAPI', 'LiveOrderStatusAPI', 'SegmentBannerAPI', 'SegmentPromotionsAPI'];

function Home() {
  const { name } = useRoute();
  const { fetched } = useSelector(getUserResponse);
  if (name !== 'UberHome' || !fetched) return null;
  return NAMES.map((apiName) => (
    <KVNAPIComponent
      key={apiName}
      component={{ apiName }}
      slot={{ slotId: apiName, components: [{ apiName }] }}
      slotPosition={1}
      page="UberHome"
    />
  ));
}

test('the widgets show a shopper what is theirs, anew at each visit', async () => {
  await scenario('all-blocks');
  const [shopper] = world.shoppers;
  remember({ loggedIn_access_token: issueTokens(shopper).access_token, _kvnub: 'cart' });
  const { store } = await openRoute('UberHome', {}, Home);
  act(() => {
    store.dispatch(userRequestSuccess({ uid: shopper?.uid }));
  });
  await screen.findByText('2 Items');
  await screen.findByText('Arriving today');
  await screen.findByTestId('uhp_segment_component_image');
  await screen.findByText('FULLPRICE10');

  const seen = async () => (await sdkEvents('view_promotion')).map(({ data }) => data.promotion_name).sort();
  const both = ['CartAPI-widget1', 'LiveOrderStatusAPI-widget1'];
  await waitFor(async () => expect(await seen()).toEqual(both));
  act(() => navigate('/in/en/cart'));
  act(() => navigationRef.goBack());
  await waitFor(async () => expect(await seen()).toEqual([...both, ...both].sort()));
});

test('a guest without a basket has none of them', async () => {
  const { store, until } = await openRoute('UberHome', {}, Home);
  act(() => {
    store.dispatch(userRequestSuccess({}));
  });
  // The last of them has decided.
  await act(() => until(({ cartCouponsReducer }) => cartCouponsReducer.fetched));
  expect(await received('/uberHome/')).toEqual([]);
});
