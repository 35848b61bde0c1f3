import { useRoute } from '@react-navigation/native';
import { act, screen, waitFor } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import Favourites from '@/features/account/screens/favourites/Favourites';
import Basket from '@/features/basket/screens/page/Basket';
import KVNAPIComponent from '@/features/content/screens/KVNAPIComponent';
import Product from '@/features/product/screens/page/Product';
import type { RouteName } from '@/services/navigation/routes';
import { userRequestSuccess } from '@/services/session/user';
import { leaveAppFor } from '../../../jest/absence';
import { fault, freshStart, received } from '../../../jest/app';
import { fillBasket, inStock } from '../../../jest/basket';
import { hold } from '../../../jest/hold';
import { openRoute } from '../../../jest/route';
import { sumsOf } from '../../../sandbox/business/basket';
import { priceFor } from '../../../sandbox/business/prices';
import { findProduct } from '../../../sandbox/catalogue';
import type { Product as Thing } from '../../../sandbox/catalogue/products';
import { clearFaults } from '../../../sandbox/faults';
import { world } from '../../../sandbox/world';

jest.mock('react-native-webview', () => ({ WebView: () => null }));

const [size = ''] = inStock;
const thing = findProduct(size) as Thing;
const { price: usual, memberPrice } = thing;
const price = () => `₹${priceFor(thing).value}`;
const total = () => sumsOf([{ code: size, quantity: 1 }], world.shoppers[0]).total;

const widget = { apiName: 'CartAPI' };
const Card = () => (
  <KVNAPIComponent component={widget} slot={{ components: [widget] }} slotPosition={1} page="UberHome" />
);

beforeEach(async () => {
  await freshStart();
  fillBasket([[size, 1]]);
  Object.assign(world.shoppers[0] ?? {}, { wishlist: [thing.code] });
  thing.memberPrice = undefined;
});
afterEach(() => {
  jest.useRealTimers();
  Object.assign(thing, { price: usual, memberPrice });
});

async function openInTheEvening(route: RouteName, Screen: ComponentType, shown: string) {
  jest.spyOn(console, 'error').mockImplementation();
  const Page = () => useRoute().name === route && <Screen />;
  const { store } = await openRoute(route, { path: `/in/en/p/${thing.code}` }, Page);
  act(() => void store.dispatch(userRequestSuccess({ uid: world.shoppers[0]?.uid })));
  await screen.findAllByText(shown);
}

test.each([
  ['a product', 'Product', Product, price, 'pricePromotionData'],
  ['the basket', 'Cart', Basket, () => `₹${total()}`, '/carts/'],
  ["the home page's card", 'UberHome', Card, () => `₹ ${total()}`, 'uberHomeCart'],
  ['a favourite', 'Favourites', Favourites, price, 'wishlist'],
] as const)(
  '%s that was open in the evening has its new price in the morning, and the old one until then',
  async (_, route, Screen, shown, match) => {
    const evening = shown();
    await openInTheEvening(route, Screen, evening);
    const { length } = await received(match);

    thing.price += 100;
    await fault({ match: 'kelvarashopscommercews', times: 99, status: 500 });
    const refusalArrives = hold(match);
    leaveAppFor(70);
    await waitFor(async () => expect((await received(match)).length).toBeGreaterThan(length));
    await act(refusalArrives);
    screen.getAllByText(evening);

    clearFaults();
    await screen.findAllByText(shown());
    expect(screen.queryByText(evening)).toBeNull();
  },
);

test('a card goes when the services say in the morning that there is nothing to show', async () => {
  await openInTheEvening('UberHome', Card, '1 Item');
  await fault({ match: 'uberHomeCart', status: 404, body: {} });
  leaveAppFor(70);
  await waitFor(() => expect(screen.queryByText('1 Item')).toBeNull());
});
