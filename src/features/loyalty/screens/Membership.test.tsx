import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getTotalItems } from '@/features/basket/state/cart';
import { navigationRef } from '@/services/navigation/navigation';
import type { RouteParams } from '@/services/navigation/routes';
import { userRequestSuccess } from '@/services/session/user';
import { OverlayHost } from '@/ui/views/Overlay';
import { fault, freshStart, received, remember, scenario, sdkEvents } from '../../../../jest/app';
import { hold } from '../../../../jest/hold';
import { openRoute } from '../../../../jest/route';
import { change } from '../../../../sandbox/business/basket';
import { placeOrder } from '../../../../sandbox/business/orders';
import { issueTokens } from '../../../../sandbox/tokens';
import { makeCart, world } from '../../../../sandbox/world';
import Membership from './Membership';

const MEMBERSHIP = '190001';

const Page = () => <OverlayHost>{useRoute().name === 'Membership' ? <Membership /> : null}</OverlayHost>;

const shopperNamed = (name: string) => world.shoppers.find(({ firstName }) => firstName === name);

async function open(name = '', params: RouteParams = {}) {
  const shopper = shopperNamed(name);
  if (shopper) remember({ loggedIn_access_token: issueTokens(shopper).access_token });
  const app = await openRoute('UberHome', {}, Page);
  await app.restored;
  await act(async () => {
    if (shopper) app.store.dispatch(userRequestSuccess(shopper));
    navigationRef.navigate('Membership', params);
  });
  return app;
}
const press = (name: string | RegExp, role: 'button' | 'tab' = 'button') =>
  act(async () => void fireEvent.press(screen.getByRole(role, { name })));

beforeEach(freshStart);

test.each([
  ['a guest is offered it without a question to the services', '', {}, 'ADD TO BASKET', 0],
  ['so is a shopper who has none', 'Meher', {}, 'ADD TO BASKET', 1],
  ['a member sees their own', 'Asha', {}, 'Hello Asha', 1],
  ['a member who renews it is offered it again', 'Asha', { isRenew: true }, 'ADD TO BASKET', 1],
])('%s', async (_, name, params, shown, checks) => {
  await open(name, params);
  await screen.findByText(shown);
  expect(await received('subscriptionUser')).toHaveLength(checks);
});

test('who can not be told a member from others is led back, and asked about again at the next visit', async () => {
  await fault({ match: 'subscriptionUser', times: 1, status: 500 });
  await open('Asha');
  await screen.findByText('Something went wrong');
  await press('TRY AGAIN');
  expect(navigationRef.getCurrentRoute()?.name).toBe('UberHome');
  await act(async () => navigationRef.navigate('Membership'));
  await screen.findByText('Hello Asha');
});

test.each([
  ['default', ['My coupons', 'Update profile']],
  ['membership-ends', ['My coupons', 'Renew Lumex (12 Days to expire)', 'Update profile']],
  [
    'membership-over',
    [
      /^Your Auralis Lumex membership expired on \d\d\/\d\d\/\d{4}\. Renew to enjoy all Lumex benefits$/,
      ...['My coupons', 'Renew Lumex (Expired)', 'Update profile'],
    ],
  ],
])('%s: renewing is offered when it is time', async (name, texts) => {
  await scenario(name);
  await open('Asha');
  await screen.findByText('Hello Asha');
  for (const text of texts) screen.getByText(text);
  expect(screen.queryAllByText(/Renew/)).toHaveLength(
    texts.filter((text) => /Renew/.test(String(text))).length,
  );
  expect(await sdkEvents('EVENT_MEMBERSHIP_PROFILE_VISIT')).toHaveLength(1);
});

test.each([
  ['leads to the basket', false, false, 'Cart'],
  ['that is there already leads to the basket', true, false, 'Cart'],
  ['leads nobody there who has left its page', false, true, 'UberHome'],
  ['that is there already leads nobody there who has left its page', true, true, 'UberHome'],
])('a membership %s', async (_, isThere, hasLeft, shown) => {
  const cart = makeCart('auralis');
  if (isThere) change(cart, MEMBERSHIP, 1);
  remember({ _kvnub: cart.guid });
  await open();
  await screen.findByText('ADD TO BASKET');
  const answerArrives = hold('/entries?');
  await press('ADD TO BASKET');
  await waitFor(async () => expect(await received('/entries?')).toHaveLength(1));
  if (hasLeft) act(() => navigationRef.goBack());
  await act(async () => void (await answerArrives()));
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe(shown));
});

test('one that had to be looked for first leads nobody away either, and the basket knows it', async () => {
  await fault({ match: 'products/subscriptions', times: 1, status: 500 });
  const { store } = await open();
  await screen.findByText('ADD TO BASKET');
  const productArrives = hold('products/subscriptions');
  const answerArrives = hold('/entries?');
  await press('ADD TO BASKET');
  act(() => navigationRef.goBack());
  await act(async () => void (await productArrives()));
  await waitFor(async () => expect(await received('/entries?')).toHaveLength(1));
  await act(async () => void (await answerArrives()));
  await waitFor(() => expect(getTotalItems(store.getState())).toBe(1));
  expect(navigationRef.getCurrentRoute()?.name).toBe('UberHome');
});

test('whoever buys the membership is a member for a year', async () => {
  const shopper = shopperNamed('Meher');
  if (!shopper) throw new Error('Nobody shops here');
  const cart = makeCart('auralis', shopper);
  change(cart, MEMBERSHIP, 1);
  placeOrder(cart, shopper);
  await open('Meher');
  await screen.findByText('Hello Meher');
  const end = screen.getByTestId('membership_profile_membership_end_date').props.children;
  expect(end.slice(-4)).toBe(String(new Date(Date.now() + 365 * 86400000).getFullYear()));
  screen.getByText('COMPLETE PROFILE');
});

test.each([
  ['Online', 'potentialOrderPromotions', 'FULLPRICE10'],
  ['In-store', 'offlineVoucher', 'STORE250'],
])(
  '%s coupons that could not be had are not said to be none, and can be asked for again',
  async (tab, match, code) => {
    await fault({ match, status: 500 });
    await open('Asha');
    await screen.findByText('Hello Asha');
    await press('My coupons');
    await press(tab, 'tab');
    await screen.findByText(/^Oops!/);
    expect(screen.queryByText('No active coupons available')).toBeNull();
    await press('Try again');
    await screen.findByText(code);
  },
);

test('each tab of the coupons asks for its own whenever it is shown', async () => {
  await open('Asha');
  await screen.findByText('Hello Asha');
  await press('Offer 1 of 2');
  await screen.findByText('FULLPRICE10');
  expect(await received('offlineVoucher')).toEqual([]);
  await press('In-store', 'tab');
  await screen.findByText('STORE250');
  await press('Online', 'tab');
  await press('In-store', 'tab');
  await waitFor(async () => expect(await received('offlineVoucher')).toHaveLength(2));
});
