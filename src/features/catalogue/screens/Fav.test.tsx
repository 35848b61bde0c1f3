import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getSignInSignUpReducer } from '@/services/session/signInOverlay';
import { freshStart, received, remember, sdkEvents } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { issueTokens } from '../../../../sandbox/tokens';
import { world } from '../../../../sandbox/world';
import { allFavRequestSuccess, getUserFavResponse } from '../state/favouriteCodes';
import { Fav } from './Fav';

beforeEach(freshStart);

const signIn = () => remember({ loggedIn_access_token: issueTokens(world.shoppers[0]).access_token });
const tapHeart = () => act(async () => fireEvent.press(screen.getByRole('button', { name: 'fav-btn' })));

test.each([
  ['adds it', [], 'POST', 'addProduct'],
  ['removes it', ['77'], 'DELETE', 'removeProduct'],
])('a tap on the heart of a product %s', async (_, productCode, method, resource) => {
  signIn();
  remember({ _kvnugeosegment: 'south & west' });
  const { store } = await openRoute('Listing', {}, () => <Fav productCode="77" />);
  act(() => void store.dispatch(allFavRequestSuccess({ productCode })));
  const heart = screen.getByRole('button', { name: 'fav-btn' });
  const wasFilled = heart.props['aria-pressed'];
  await tapHeart();
  expect(heart.props['aria-pressed']).toBe(!wasFilled);
  await waitFor(async () => {
    const [request] = await received(`wishlist/current/${resource}`);
    expect(request?.method).toBe(method);
    expect(request?.url).toMatch(/\?.*productcode=77&geosegment=south%20%26%20west/);
  });
});

test.each([
  [
    'Listing',
    { productPDP: { productId: '77', productPrice: 499 }, EVENT_ADD_TO_WISHLIST: { mo_price: 499 } },
  ],
  // In a rail below the product.
  ['Product', { Account: { event_label: 'ADD fav', pageName: 'Product' } }],
] as const)('services that count hear of a heart on the screen %s', async (route, events) => {
  signIn();
  await openRoute(route, {}, () => <Fav productCode="77" price={499} />);
  await tapHeart();
  await waitFor(async () => {
    const told = (await sdkEvents()).filter(({ name }) => /PDP|WISHLIST|Account/.test(name));
    expect(Object.fromEntries(told.map(({ name, data }) => [name, data]))).toMatchObject(events);
    expect(told).toHaveLength(Object.keys(events).length);
  });
});

test('a guest signs in first, and the product is not forgotten', async () => {
  const { store } = await openRoute('Listing', {}, () => <Fav productCode="77" />);
  await tapHeart();
  expect(getSignInSignUpReducer(store.getState())).toMatchObject({
    openSignUp: true,
    data: { action: 'fav', productcode: '77', type: 'ADD' },
  });
  expect(getUserFavResponse(store.getState())).toEqual({});
});
