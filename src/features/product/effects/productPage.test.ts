import { waitFor } from '@testing-library/react-native';
import { fault, freshStart, received, remember, sdkEvents, startApp } from '../../../../jest/app';
import { hold } from '../../../../jest/hold';
import { pricePromotionRequest } from '../state/offers';
import { openSizeDialog, productSelectSize } from '../state/productForm';
import { getProductPage, productPageInit } from '../state/productPage';

/** Many colours, and another product. */
const SWEATER_CODE = '190011';
const OTHER_COLOUR_CODE = '190012';
const PRODUCT_WITHOUT_SIZES = '190051';
const WITHDRAWN_CODE = '199991';

function open() {
  const app = startApp();
  const ask = (pid: string) => {
    app.store.dispatch(productPageInit());
    app.store.dispatch(getProductPage({ pid }));
  };
  const shown = (pid: string) => app.until(({ productPageReducer }) => productPageReducer.data.code === pid);
  return { ...app, ask, shown, state: () => app.store.getState() };
}
const getRequestUrls = async (match: string) => (await received(match)).map(({ url }) => new URL(url));

beforeEach(freshStart);

test('one record of two answers: what the product is, and what it costs here and now', async () => {
  remember({ _kvnupin: '560038', _kvnugeosegment: 'SOUTH', _kvnub: 'cart-1' });
  const { ask, shown, state } = open();
  ask(SWEATER_CODE);
  await shown(SWEATER_CODE);
  const [lasting, current] = await getRequestUrls(`v4/products/${SWEATER_CODE}`);
  expect(lasting?.searchParams.get('options')).toBe('STATIC_FULL,EXTENDED_PRODUCTS_REFERENCES');
  expect(Object.fromEntries(current?.searchParams ?? [])).toMatchObject({
    options: 'DYNAMIC_OPTIMIZED',
    pincode: '560038',
    geosegment: 'SOUTH',
    cartId: 'cart-1',
  });
  expect(state().productPageReducer.data).toMatchObject({
    name: expect.any(String),
    price: { value: expect.any(Number) },
    variants: expect.arrayContaining([expect.objectContaining({ stock: expect.any(Object) })]),
  });
  expect(state().productFormReducer).toMatchObject({ color: { code: SWEATER_CODE }, size: {} });
  await waitFor(async () => expect(await sdkEvents('view_item')).toHaveLength(1));
});

test('a shopper who has gone on never sees the product before', async () => {
  const { ask, shown, state } = open();
  const answersArrive = hold(`v4/products/${SWEATER_CODE}`, 2);
  ask(SWEATER_CODE);
  await waitFor(async () => expect(await getRequestUrls(`v4/products/${SWEATER_CODE}`)).toHaveLength(2), {
    interval: 1,
  });
  ask(OTHER_COLOUR_CODE);
  await shown(OTHER_COLOUR_CODE);
  await answersArrive();
  expect(state().productPageReducer).toMatchObject({ error: false, data: { code: OTHER_COLOUR_CODE } });
  expect(state().productFormReducer.color.code).toBe(OTHER_COLOUR_CODE);
});

test('a page that has been left is empty when it opens again', async () => {
  const { ask, state, store } = open();
  const answersArrive = hold(`v4/products/${SWEATER_CODE}`, 2);
  ask(SWEATER_CODE);
  await waitFor(async () => expect(await getRequestUrls(`v4/products/${SWEATER_CODE}`)).toHaveLength(2), {
    interval: 1,
  });
  store.dispatch(productPageInit());
  await answersArrive();
  expect(state().productPageReducer.data).toEqual({});
});

test('the same product for other prices leaves the choice and the open dialog alone', async () => {
  const { ask, shown, store, state } = open();
  ask(SWEATER_CODE);
  await shown(SWEATER_CODE);
  store.dispatch(productSelectSize({ code: `${SWEATER_CODE}02`, size: 'S' }));
  store.dispatch(openSizeDialog());
  store.dispatch(getProductPage({ pid: SWEATER_CODE, userSegmentsDetails: ['MEMBERSHIP'] }));
  await waitFor(async () => expect(await getRequestUrls('sg=MEMBERSHIP')).toHaveLength(1));
  await waitFor(async () => expect(await getRequestUrls('garment-measurement-info')).toHaveLength(2));
  expect(state().productFormReducer).toMatchObject({ size: { size: 'S' }, openSizeDialog: true });
});

test('what stands beside the product fails by itself', async () => {
  const { ask, shown, until, state } = open();
  await fault({ match: 'offers/bank', times: 9, status: 500 });
  await fault({ match: 'garment-measurement-info', times: 9, status: 500 });
  ask(PRODUCT_WITHOUT_SIZES);
  await shown(PRODUCT_WITHOUT_SIZES);
  await until(({ fetchBinBasedOfferReducer }) => fetchBinBasedOfferReducer.fetched);
  expect(state().productPageReducer.error).toBe(false);
});

test.each([
  ['the services stumble once', { times: 1, status: 500 }, SWEATER_CODE, false],
  ['it is no longer sold', undefined, WITHDRAWN_CODE, true],
])('a product can be had or not when %s', async (_, stumble, pid, hasFailed) => {
  remember({ _kvnugeosegment: 'SOUTH' });
  const { ask, until, state } = open();
  if (stumble) await fault({ match: `v4/products/${pid}`, ...stumble });
  ask(pid);
  await until(({ productPageReducer }) => productPageReducer.fetched);
  expect(Boolean(state().productPageReducer.error)).toBe(hasFailed);
  // The second attempt does without the region.
  expect((await getRequestUrls(`v4/products/${pid}`)).at(-1)?.searchParams.has('geosegment')).toBe(false);
});

test('a product that no answer tells of is not waited for a second time', async () => {
  const { ask, until, state } = open();
  await fault({ match: `v4/products/${SWEATER_CODE}`, times: 2, drop: 'before' });
  ask(SWEATER_CODE);
  await until(({ productPageReducer }) => productPageReducer.fetched);
  expect(state().productPageReducer.error).toMatchObject({ status: 0 });
});

test('the price is that of the size tapped last', async () => {
  const { store, until, state } = open();
  const answersArrive = hold(`${SWEATER_CODE}01/price`);
  store.dispatch(pricePromotionRequest({ code: `${SWEATER_CODE}01`, objectID: 'first' }));
  await waitFor(async () => expect(await getRequestUrls('pricePromotionData')).toHaveLength(1), {
    interval: 1,
  });
  store.dispatch(pricePromotionRequest({ code: `${SWEATER_CODE}02`, objectID: 'last' }));
  await until(({ pricePromotionReducer }) => pricePromotionReducer.fetched);
  await answersArrive();
  expect(state().pricePromotionReducer.data.objectID).toBe('last');
});
