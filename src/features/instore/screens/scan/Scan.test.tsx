import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState, BackHandler } from 'react-native';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { OverlayHost } from '@/ui/views/Overlay';
import { fault, freshStart, received, sdkEvents } from '../../../../../jest/app';
import { consent } from '../../../../../jest/camera';
import { hold } from '../../../../../jest/hold';
import { openRoute } from '../../../../../jest/route';
import { catalogue } from '../../../../../sandbox/catalogue';
import { barcodeOf } from '../../../../../sandbox/catalogue/barcodes';
import { productPath } from '../../../../../sandbox/catalogue/products';
import Scan from './Scan';

const GRANTED = { granted: true, canAskAgain: true };
const DENIED = { granted: false, canAskAgain: true };
const BLOCKED = { granted: false, canAskAgain: false };

const goods = catalogue.auralis.products.slice(0, 2).map((product) => ({
  path: `/in/en${productPath(product)}`,
  tag: barcodeOf(product.sizes.at(-1)?.code ?? ''),
}));
const [shirt, dress] = goods as [(typeof goods)[0], (typeof goods)[0]];
const NO_PRODUCT = /^This is either an invalid barcode/;
const NO_ANSWER = /^Oops! something went wrong!/;

/** How far the clock is ahead. */
let ahead = 0;
const clock = Date.now;
beforeEach(async () => {
  ahead = 0;
  jest.spyOn(Date, 'now').mockImplementation(() => clock() + ahead);
  consent.given = GRANTED;
  await freshStart();
});
afterEach(() => jest.restoreAllMocks());

function Page() {
  return useRoute().name === 'Scan' ? (
    <OverlayHost>
      <Scan />
    </OverlayHost>
  ) : null;
}
/** On top of the home screen. */
async function openScanner() {
  await openRoute('UberHome', {}, Page);
  act(() => navigate('/scan/barcode'));
}
const place = () => navigationRef.getCurrentRoute();
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const see = async (...codes: string[]) => {
  const camera = await screen.findByTestId('camera');
  for (const data of codes) fireEvent(camera, 'barcodeScanned', { data });
};
const lookups = async () => (await received('/products/barcode/')).length;
const reported = async () =>
  (await sdkEvents('missingSizes')).map(({ data }) => [data.event_action, data.event_label]);

test('a tag before the camera opens its product once, and not again when the shopper comes back', async () => {
  await openScanner();
  // Search, too, leads to a scanner, which may lie above another.
  ahead += 1000;
  act(() => navigate('/scan/barcode'));
  await see(shirt.tag, shirt.tag, dress.tag);
  await waitFor(() => expect(place()).toMatchObject({ name: 'Product', params: { path: shirt.path } }));
  expect(screen.queryByTestId('camera')).toBeNull();

  ahead += 60_000;
  act(() => navigationRef.goBack());
  await see(shirt.tag);
  expect(await lookups()).toBe(1);
  ahead += 3000;
  await see(dress.tag);
  await waitFor(() => expect(place()?.params?.path).toBe(dress.path));
  expect(await reported()).toEqual([
    ['Scan Successful', ''],
    ['Scan Successful', ''],
  ]);
});

test.each([
  ['no tag of this shop', '8901234567894', {}, NO_PRODUCT],
  ['no barcode at all', 'https://example.com/?a=1 b/..', {}, NO_PRODUCT],
  ['a service that is down', shirt.tag, { status: 503 }, NO_ANSWER],
  ['a lost line', shirt.tag, { drop: 'before' }, NO_ANSWER],
  ['a token that is refused', shirt.tag, { status: 401 }, NO_ANSWER],
  ['a good status that brings nothing', shirt.tag, { status: 201, body: { code: '1' } }, NO_PRODUCT],
  ['an answer without a product', shirt.tag, { status: 200, body: {} }, NO_PRODUCT],
] as const)('%s: the shopper is told, and may try again', async (_, code, problem, told) => {
  if ('status' in problem || 'drop' in problem) await fault({ match: '/products/barcode/', ...problem });
  await openScanner();
  await see(code);
  await screen.findByText(told);
  expect(await reported()).toEqual([['Scan Unsuccessful', '']]);
  const [{ url } = { url: '' }] = await received('/products/barcode/');
  expect(url).toContain(`/products/barcode/${encodeURIComponent(code)}?`);

  // The message stands for as long as the tag lies there.
  await see(code);
  ahead += 1500;
  await see(code);
  ahead += 1500;
  await see(code);
  expect(await lookups()).toBe(1);
  press('Close');
  expect(screen.queryByText(told)).toBeNull();
  await see(shirt.tag);
  await waitFor(() => expect(place()?.name).toBe('Product'));
});

test('what is answered after the shopper has left opens nothing, neither then nor at the next visit', async () => {
  const answerArrives = hold('/products/barcode/');
  await openScanner();
  await see(shirt.tag);
  await screen.findByLabelText('Loading');
  press('Back');
  act(() => navigate('/scan/barcode'));
  await screen.findByTestId('camera');
  expect(screen.queryByLabelText('Loading')).toBeNull();
  await act(answerArrives);
  expect(place()?.name).toBe('Scan');
  await see(dress.tag);
  await waitFor(() => expect(place()?.params?.path).toBe(dress.path));
});

test('a number can be typed; back leads to the camera first', async () => {
  const listen = jest.spyOn(BackHandler, 'addEventListener');
  await openScanner();
  await screen.findByTestId('camera');
  press('Enter barcode');
  expect(screen.queryByTestId('camera')).toBeNull();
  const search = () => screen.getByRole('button', { name: 'SEARCH' });
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Barcode'), text);
  expect(search()).toBeDisabled();

  type('12');
  fireEvent.press(search());
  await screen.findByText(NO_PRODUCT);
  expect(search()).toBeDisabled();
  type(shirt.tag);
  expect(screen.queryByText(NO_PRODUCT)).toBeNull();
  await fault({ match: '/products/barcode/', drop: 'before' });
  fireEvent.press(search());
  await screen.findByText(NO_ANSWER);
  fireEvent.press(search());
  await waitFor(() => expect(place()?.params?.path).toBe(shirt.path));
  expect(await reported()).toEqual([
    ['Manual Barcode', '12'],
    ['Manual Barcode', shirt.tag],
    ['Manual Barcode', shirt.tag],
  ]);

  act(() => navigationRef.goBack());
  screen.getByDisplayValue(shirt.tag);
  act(() => void listen.mock.lastCall?.[1]({ type: 'hardwareBackPress', timeStamp: 0 }));
  await screen.findByTestId('camera');
  press('Enter barcode');
  expect(screen.queryByDisplayValue(shirt.tag)).toBeNull();
});

test.each([
  ['not now', 'NOT NOW', DENIED, /^We need your camera permissions/],
  ['refused', 'ENABLE CAMERA', DENIED, /^We need your camera permissions/],
  ['refused for good', 'ENABLE CAMERA', BLOCKED, /under your app settings/],
])('without a camera (%s), the shopper is told why, and leaves', async (_, button, answer, reason) => {
  Object.assign(consent, { given: DENIED, answer });
  await openScanner();
  await screen.findByText('Enable camera');
  press(button);
  await screen.findByText(reason);
  press('Okay, Got it');
  expect(place()?.name).toBe('UberHome');
});

test('the camera runs once it is allowed, and only while the shopper looks at the scanner', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const putApp = (state: 'background' | 'active') =>
    act(async () => {
      AppState.currentState = state;
      for (const [, listener] of listen.mock.calls) listener(state);
    });
  Object.assign(consent, { given: DENIED, answer: BLOCKED });
  await openScanner();
  await screen.findByText('Enable camera');
  press('ENABLE CAMERA');
  await screen.findByText(/under your app settings/);

  await putApp('background');
  consent.given = GRANTED;
  await putApp('active');
  await screen.findByTestId('camera');
  expect(screen.queryByText('Enable camera')).toBeNull();

  await putApp('background');
  expect(screen.queryByTestId('camera')).toBeNull();
  await putApp('active');
  await screen.findByTestId('camera');
  act(() => navigate('/in/en/cart'));
  expect(screen.queryByTestId('camera', { includeHiddenElements: true })).toBeNull();
});
