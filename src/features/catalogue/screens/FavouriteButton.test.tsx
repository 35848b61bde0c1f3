import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getSignInOverlay } from '@/services/session/signInOverlay';
import { getReceivedRequests, getSdkEvents, resetAppAndSandbox, setStoredValues } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import { favouriteCodesSuccess, getFavouritesByCode } from '../state/favouriteCodes';
import { FavouriteButton } from './FavouriteButton';

beforeEach(resetAppAndSandbox);

const signIn = () =>
  setStoredValues({ loggedIn_access_token: issueTokens(sandboxData.shoppers[0]).access_token });
const tapHeart = () => act(async () => fireEvent.press(screen.getByRole('button', { name: 'fav-btn' })));

test.each([
  ['adds the product to the favourites', [], 'POST', 'addProduct'],
  ['removes the product if it is a favourite', ['77'], 'DELETE', 'removeProduct'],
])('a tap on the heart %s', async (_, productCode, method, resource) => {
  signIn();
  setStoredValues({ _kvnugeosegment: 'south & west' });
  const { store } = await openRoute('Listing', {}, () => <FavouriteButton productCode="77" />);
  act(() => void store.dispatch(favouriteCodesSuccess({ productCode })));
  const heart = screen.getByRole('button', { name: 'fav-btn' });
  const wasFilled = heart.props['aria-pressed'];
  await tapHeart();
  expect(heart.props['aria-pressed']).toBe(!wasFilled);
  await waitFor(async () => {
    const [request] = await getReceivedRequests(`wishlist/current/${resource}`);
    expect(request?.method).toBe(method);
    expect(request?.url).toMatch(/\?.*productcode=77&geosegment=south%20%26%20west/);
  });
});

test.each([
  [
    'Listing',
    { productPDP: { productId: '77', productPrice: 499 }, EVENT_ADD_TO_WISHLIST: { mo_price: 499 } },
  ],
  // The heart is in a rail below the product.
  ['Product', { Account: { event_label: 'ADD fav', pageName: 'Product' } }],
] as const)('a tap on a heart on the page "%s" is reported to analytics', async (route, events) => {
  signIn();
  await openRoute(route, {}, () => <FavouriteButton productCode="77" price={499} />);
  await tapHeart();
  await waitFor(async () => {
    const sentEvents = (await getSdkEvents()).filter(({ name }) => /PDP|WISHLIST|Account/.test(name));
    expect(Object.fromEntries(sentEvents.map(({ name, data }) => [name, data]))).toMatchObject(events);
    expect(sentEvents).toHaveLength(Object.keys(events).length);
  });
});

test('a guest who taps a heart must sign in first, and the tapped product is remembered', async () => {
  const { store } = await openRoute('Listing', {}, () => <FavouriteButton productCode="77" />);
  await tapHeart();
  expect(getSignInOverlay(store.getState())).toMatchObject({
    openSignUp: true,
    data: { action: 'fav', productcode: '77', type: 'ADD' },
  });
  expect(getFavouritesByCode(store.getState())).toEqual({});
});
