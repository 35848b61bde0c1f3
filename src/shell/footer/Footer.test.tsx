import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { getSdkEvents, resetAppAndSandbox, setStoredValues } from '../../../jest/app';
import { openRoute } from '../../../jest/route';
import { addCart, sandboxData } from '../../../sandbox/sandboxData';
import { issueTokens } from '../../../sandbox/tokens';
import { Footer } from './Footer';

beforeEach(resetAppAndSandbox);

const tab = (name: string) => screen.findByRole('tab', { name });

test('the basket count is updated whenever the screen comes into view', async () => {
  const cart = addCart('auralis');
  cart.entries.push({ code: 'a', quantity: 3 });
  setStoredValues({ _kvnub: cart.guid });
  await openRoute('UberHome', {}, () => useRoute().name === 'UberHome' && <Footer />);
  await tab('Basket, 3 items');

  act(() => navigate('/in/en/p/1'));
  cart.entries.push({ code: 'b', quantity: 117 });
  act(() => navigationRef.goBack());
  expect(screen.queryByText('3')).toBeNull();
  await tab('Basket, 120 items');
});

test('the basket count also appears if the app starts with a page that has no tab bar', async () => {
  const cart = addCart('auralis');
  cart.entries.push({ code: 'a', quantity: 3 });
  setStoredValues({ _kvnub: cart.guid });
  await openRoute('Product');
  await screen.findByRole('button', { name: 'Basket, 3 items' });
});

test.each([
  ['Home', ['UberHome']],
  ['Categories', ['UberHome', 'Menu', 'Category']],
  ['Basket', ['UberHome', 'Menu', 'Cart']],
  ['Account', ['UberHome', 'Menu']],
])('on the account screen, a tap on the tab %s leaves the screens %j open', async (name, stack) => {
  await openRoute('UberHome', {}, Footer);
  await act(async () => navigationRef.navigate('Menu', undefined));
  const tabs = await screen.findAllByRole('tab', { name });
  await act(async () => fireEvent.press(tabs.at(-1)));
  expect(navigationRef.getRootState()?.routes.map((route) => route.name)).toEqual(stack);
  // An empty basket has no badge.
  expect(screen.queryByText('0')).toBeNull();
});

test.each([
  ['opens the sign-in for a guest', false, 'UberHome', 'Guest'],
  ['opens the favourites of a signed-in shopper', true, 'Favourites', 'Logged in'],
])('in the tab bar, the tab for favourites %s', async (_who, signedIn, route, signinStatus) => {
  if (signedIn) setStoredValues({ loggedIn_access_token: issueTokens(sandboxData.shoppers[0]).access_token });
  const { store } = await openRoute('UberHome', {}, Footer);
  fireEvent.press(await tab('Favourites'));
  expect(navigationRef.getCurrentRoute()?.name).toBe(route);
  expect(store.getState().signInSignUpReducer.openSignUp).toBe(!signedIn);
  await waitFor(async () => {
    expect(await getSdkEvents('favIconClicked')).toMatchObject([{ data: { signinStatus } }]);
  });
});
