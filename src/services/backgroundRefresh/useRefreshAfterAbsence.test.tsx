/*
 * Checks that an open page loads its data again after a long absence, and what it shows until
 * then. A test opens one page with data from the sandbox, changes the sandbox's prices or
 * responses, and then simulates the absence. The product and shopper records are shared and
 * changed in place, so the setup and cleanup must run around each test.
 */
import { useRoute } from '@react-navigation/native';
import { act, screen, waitFor } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import Favourites from '@/features/account/screens/favourites/Favourites';
import Basket from '@/features/basket/screens/page/Basket';
import PersonalWidget from '@/features/content/screens/PersonalWidget';
import Product from '@/features/product/screens/page/Product';
import type { RouteName } from '@/services/navigation/routes';
import { userRequestSuccess } from '@/services/session/user';
import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../../jest/app';
import { inStockCodes, signInWithBasket } from '../../../jest/basket';
import { holdResponse } from '../../../jest/holdResponse';
import { openRoute } from '../../../jest/route';
import { simulateAbsence } from '../../../jest/simulateAbsence';
import { calculateTotals } from '../../../sandbox/business/basket';
import { getPrice } from '../../../sandbox/business/prices';
import { findProduct } from '../../../sandbox/catalogue';
import type { Product as SandboxProduct } from '../../../sandbox/catalogue/products';
import { clearFaults } from '../../../sandbox/faults';
import { sandboxData } from '../../../sandbox/sandboxData';

// Jest moves this call above the imports, so the screens load without the native web view.
jest.mock('react-native-webview', () => ({ WebView: () => null }));

const [size = ''] = inStockCodes;
const product = findProduct(size) as SandboxProduct;
/**
 * Both prices are read before `beforeEach` clears the member price, so that `afterEach` can
 * restore them.
 */
const { price: originalPrice, memberPrice } = product;
/**
 * A function instead of a constant, because the expected text must follow the product's price when
 * a test raises it.
 */
const getPriceText = () => `₹${getPrice(product).value}`;
const getTotal = () => calculateTotals([{ code: size, quantity: 1 }], sandboxData.shoppers[0]).total;

const widget = { apiName: 'CartAPI' };
const BasketCard = () => (
  <PersonalWidget component={widget} slot={{ components: [widget] }} slotPosition={1} page="UberHome" />
);

beforeEach(async () => {
  await resetAppAndSandbox();
  signInWithBasket([[size, 1]]);
  Object.assign(sandboxData.shoppers[0] ?? {}, { wishlist: [product.code] });
  product.memberPrice = undefined;
});
afterEach(() => {
  jest.useRealTimers();
  Object.assign(product, { price: originalPrice, memberPrice });
});

async function openPage(route: RouteName, Screen: ComponentType, expectedText: string) {
  jest.spyOn(console, 'error').mockImplementation();
  const Page = () => useRoute().name === route && <Screen />;
  const { store } = await openRoute(route, { path: `/in/en/p/${product.code}` }, Page);
  act(() => void store.dispatch(userRequestSuccess({ uid: sandboxData.shoppers[0]?.uid })));
  // Accepts several matches, whereas `findByText` would throw if a price appeared twice.
  await screen.findAllByText(expectedText);
}

// The expected text is a function because the test calls it twice, before and after the price
// changes. The last column selects the page's own request.
test.each([
  ['a product page', 'Product', Product, getPriceText, 'pricePromotionData'],
  ['the basket', 'Cart', Basket, () => `₹${getTotal()}`, '/carts/'],
  ["the home page's basket card", 'UberHome', BasketCard, () => `₹ ${getTotal()}`, 'uberHomeCart'],
  ['the favourites page', 'Favourites', Favourites, getPriceText, 'wishlist'],
] as const)(
  'after a long absence, %s shows the old price until the new one arrives',
  async (_, route, Screen, getExpectedText, match) => {
    const oldText = getExpectedText();
    await openPage(route, Screen, oldText);
    // Opening the page has already sent requests, so only a higher count proves that a refresh has
    // started.
    const { length } = await getReceivedRequests(match);

    product.price += 100;
    await simulateFault({ match: 'kelvarashopscommercews', times: 99, status: 500 });
    // Must come before the absence, so that the response to the first refresh is already held back
    // when the request is sent.
    const releaseErrorResponse = holdResponse(match);
    simulateAbsence(70);
    await waitFor(async () => expect((await getReceivedRequests(match)).length).toBeGreaterThan(length));
    await act(releaseErrorResponse);
    // Throws if the old price has disappeared, so this line is the check that a failed refresh
    // keeps the old data.
    screen.getAllByText(oldText);

    // No second absence is needed. Failed requests raise `missedUpdates.count`, so
    // `refreshWhileRequestsFail` refreshes the page again after a pause.
    clearFaults();
    await screen.findAllByText(getExpectedText());
    expect(screen.queryByText(oldText)).toBeNull();
  },
);

// Unlike the status 500 above, a 404 tells the app that the basket is gone, so the old data must
// not stay.
test('after a long absence, the basket card disappears if the backend has no basket anymore', async () => {
  await openPage('UberHome', BasketCard, '1 Item');
  await simulateFault({ match: 'uberHomeCart', status: 404, body: {} });
  simulateAbsence(70);
  await waitFor(() => expect(screen.queryByText('1 Item')).toBeNull());
});
