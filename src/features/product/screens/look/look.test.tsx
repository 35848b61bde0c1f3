import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { requestRecommendations, youMayAlsoLikeResponse } from '@/features/catalogue/state/recommendations';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { OverlayHost } from '@/ui/views/Overlay';
import {
  getReceivedRequests,
  getSdkEvents,
  resetAppAndSandbox,
  simulateFault,
  startApp,
} from '../../../../../jest/app';
import { holdResponse } from '../../../../../jest/holdResponse';
import { openRoute } from '../../../../../jest/route';
import { findMatchingProducts } from '../../../../../sandbox/business/productDetails';
import { catalogue, findProduct, keepOnePerStyle } from '../../../../../sandbox/catalogue';
import { sandboxData } from '../../../../../sandbox/sandboxData';
import { getLookProducts, lookProductsInit, lookProductsRequest } from '../../state/completeLook';
import { productPageSuccess } from '../../state/productPage';
import Product from '../page/Product';
import { CompleteTheLook } from './CompleteTheLook';
import { Recommendations } from './Recommendations';

jest.mock('react-native-webview', () => ({ WebView: () => null }));

const KURTA = '190181';
const look = (code: string) => {
  const product = findProduct(code);
  return product ? findMatchingProducts(product, keepOnePerStyle(catalogue.auralis.products)) : [];
};
const [SIZED, OTHER] = look(KURTA).filter(({ sizes }) => sizes.length > 1);
const SINGLE = look(KURTA).find(({ sizes }) => sizes.length === 1);
const WITHOUT_LOOK = catalogue.auralis.products.find(({ code }) => look(code).length === 0)?.code ?? '';

function Page() {
  const [isOpen, setOpen] = useState(true);
  return (
    <OverlayHost>
      <CompleteTheLook isOpen={isOpen} setOpen={setOpen} />
    </OverlayHost>
  );
}

async function open(code: string, Screen = Page) {
  const app = await openRoute('Product', { path: `/in/en/p/${code}` }, Screen);
  const show = (other: string) => act(() => void app.store.dispatch(productPageSuccess({ code: other })));
  show(code);
  return { ...app, show };
}
const inBasket = () =>
  sandboxData.carts.flatMap(({ entries }) => entries.map(({ code, quantity }) => [code, quantity]));
const addButton = (name = '') => screen.findByRole('button', { name: `ADD TO BASKET, ${name}` });
const added = (name = '') => screen.findByRole('button', { name: `ADDED TO BASKET, ${name}` });

beforeEach(resetAppAndSandbox);

test('a double tap on the button of a product with a single size adds the product only once', async () => {
  await open(KURTA);
  const button = await addButton(SINGLE?.name);
  fireEvent.press(button);
  fireEvent.press(button);
  await added(SINGLE?.name);
  expect(inBasket()).toEqual([[SINGLE?.code, 1]]);
  await waitFor(async () => expect(await getSdkEvents('STL_Add_to_cart')).toHaveLength(1));
});

test('if a product has several sizes, the shopper chooses one, and sees if it is sold out', async () => {
  await open(KURTA);
  fireEvent.press(await addButton(SIZED?.name));
  const sheet = within(await screen.findByTestId('stl_size_modal'));
  const size = SIZED?.sizes.find(({ stock }) => stock > 0);
  fireEvent.press(await sheet.findByRole('radio', { name: size?.size }));
  await simulateFault({
    match: '/entries',
    times: 1,
    status: 400,
    body: { errors: [{ type: 'InsufficientStockError' }] },
  });
  fireEvent.press(sheet.getByRole('button', { name: 'ADD TO BASKET' }));
  expect(await screen.findByText('Out of stock')).toBeTruthy();

  fireEvent.press(await addButton(SIZED?.name));
  fireEvent.press(await screen.findByTestId('stl_size_modal_add_to_basket_cta'));
  await added(SIZED?.name);
  expect(inBasket()).toEqual([[size?.code, 1]]);
});

test('the size sheet of one product stays open after another product was added to the cart', async () => {
  await open(KURTA);
  await simulateFault({ match: '/entries', times: 1, delayMs: 150 });
  fireEvent.press(await addButton(SIZED?.name));
  const [first] = await screen.findAllByRole('radio', { disabled: false });
  if (first) fireEvent.press(first);
  fireEvent.press(screen.getByTestId('stl_size_modal_add_to_basket_cta'));
  fireEvent.press(await addButton(OTHER?.name));
  // The size sheet covers the button.
  await screen.findByText('ADDED TO BASKET', { includeHiddenElements: true });
  expect(screen.getByTestId('stl_size_modal_content')).toBeTruthy();
});

test("a late response for another product doesn't replace the displayed product's look", async () => {
  const { store, until } = startApp();
  const ask = (pid: string) => {
    store.dispatch(lookProductsInit());
    store.dispatch(lookProductsRequest({ page: 'Product', pid }));
  };
  const receiveResponse = holdResponse(`products/${KURTA}`);
  ask(KURTA);
  await waitFor(async () => expect(await getReceivedRequests(`products/${KURTA}`)).toHaveLength(1), {
    interval: 1,
  });
  ask(WITHOUT_LOOK);
  await until(({ completeCollectionReducer }) => completeCollectionReducer.fetched);
  await receiveResponse();
  expect(getLookProducts(store.getState())).toEqual([]);
  expect(store.getState().completeCollectionReducer.unbxd).toEqual({});
});

test("a late response for another product doesn't replace the recommendations", async () => {
  const { store, until } = startApp();
  const ask = (code: string) =>
    store.dispatch(
      requestRecommendations({ pageType: 'PRODUCT', productIdQuery: `id=${code}`, unbxdUserId: 'uid-1' }),
    );
  const shown = () => youMayAlsoLikeResponse(store.getState()).map(({ objectID }) => objectID);
  const receiveResponse = holdResponse(`id=${KURTA}`);
  ask(KURTA);
  await waitFor(async () => expect(await getReceivedRequests(`id=${KURTA}`)).toHaveLength(1), {
    interval: 1,
  });
  ask('190051');
  await until(() => shown().length > 0);
  const own = shown();
  await receiveResponse();
  expect(shown()).toEqual(own);
});

test('a guest sees two rows of recommendations, but no recently viewed products', async () => {
  await open(KURTA, Recommendations);
  expect(await screen.findByText('You may also like')).toBeTruthy();
  expect(screen.getByText('Customers Also Viewed')).toBeTruthy();
  expect(screen.queryByText('Recently Viewed Products')).toBeNull();
});

test('the look button shows its label at the top of the page, also when the shopper comes back', async () => {
  await open(KURTA, Product);
  const look = 'Shop the look';
  await screen.findByText(look);
  const [column] = screen.UNSAFE_getAllByType(ScrollView);
  fireEvent.scroll(column, { nativeEvent: { contentOffset: { y: 300 } } });
  expect(screen.queryByText(look)).toBeNull();
  act(() => navigate('/in/en/menu'));
  act(() => navigationRef.goBack());
  await screen.findByText(look);
});

test('the loading placeholder disappears if the recommendations fail to load', async () => {
  await simulateFault({ match: '/recommendation', times: 9, status: 500 });
  await open(KURTA, Recommendations);
  expect(screen.getByLabelText('Loading')).toBeTruthy();
  await waitFor(() => expect(screen.queryByLabelText('Loading')).toBeNull());
  expect(screen.queryByText('You may also like')).toBeNull();
});
