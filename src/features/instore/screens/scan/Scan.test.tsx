import { useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState, BackHandler } from 'react-native';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { OverlayHost } from '@/ui/views/Overlay';
import {
  getReceivedRequests,
  getSdkEvents,
  resetAppAndSandbox,
  simulateFault,
} from '../../../../../jest/app';
import { cameraPermission } from '../../../../../jest/camera';
import { holdResponse } from '../../../../../jest/holdResponse';
import { openRoute } from '../../../../../jest/route';
import { catalogue } from '../../../../../sandbox/catalogue';
import { createBarcode } from '../../../../../sandbox/catalogue/barcodes';
import { getProductPath } from '../../../../../sandbox/catalogue/products';
import Scan from './Scan';

const GRANTED = { granted: true, canAskAgain: true };
const DENIED = { granted: false, canAskAgain: true };
const BLOCKED = { granted: false, canAskAgain: false };

const products = catalogue.auralis.products.slice(0, 2).map((product) => ({
  path: `/in/en${getProductPath(product)}`,
  barcode: createBarcode(product.sizes.at(-1)?.code ?? ''),
}));
const [shirt, dress] = products as [(typeof products)[0], (typeof products)[0]];
const UNKNOWN_BARCODE = /^This is either an invalid barcode/;
const TEMPORARY_ERROR = /^Oops! something went wrong!/;

/** Time in milliseconds by which a test has moved the clock forward. */
let clockOffset = 0;
const getRealTime = Date.now;
beforeEach(async () => {
  clockOffset = 0;
  jest.spyOn(Date, 'now').mockImplementation(() => getRealTime() + clockOffset);
  cameraPermission.given = GRANTED;
  await resetAppAndSandbox();
});
afterEach(() => jest.restoreAllMocks());

function Page() {
  return useRoute().name === 'Scan' ? (
    <OverlayHost>
      <Scan />
    </OverlayHost>
  ) : null;
}
/** Opens the scanner above the home page. */
async function openScanner() {
  await openRoute('UberHome', {}, Page);
  act(() => navigate('/scan/barcode'));
}
const getRoute = () => navigationRef.getCurrentRoute();
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const showToCamera = async (...codes: string[]) => {
  const camera = await screen.findByTestId('camera');
  for (const data of codes) fireEvent(camera, 'barcodeScanned', { data });
};
const countSearches = async () => (await getReceivedRequests('/products/barcode/')).length;
const getReportedEvents = async () =>
  (await getSdkEvents('missingSizes')).map(({ data }) => [data.event_action, data.event_label]);

test('a scanned barcode opens its product once, and not again when the shopper returns', async () => {
  await openScanner();
  // The search page also opens a scanner, so there may be one scanner above another.
  clockOffset += 1000;
  act(() => navigate('/scan/barcode'));
  await showToCamera(shirt.barcode, shirt.barcode, dress.barcode);
  await waitFor(() => expect(getRoute()).toMatchObject({ name: 'Product', params: { path: shirt.path } }));
  expect(screen.queryByTestId('camera')).toBeNull();

  clockOffset += 60_000;
  act(() => navigationRef.goBack());
  await showToCamera(shirt.barcode);
  expect(await countSearches()).toBe(1);
  clockOffset += 3000;
  await showToCamera(dress.barcode);
  await waitFor(() => expect(getRoute()?.params?.path).toBe(dress.path));
  expect(await getReportedEvents()).toEqual([
    ['Scan Successful', ''],
    ['Scan Successful', ''],
  ]);
});

test.each([
  ['a barcode of another shop', '8901234567894', {}, UNKNOWN_BARCODE],
  ['a QR code', 'https://example.com/?a=1 b/..', {}, UNKNOWN_BARCODE],
  ['a server error', shirt.barcode, { status: 503 }, TEMPORARY_ERROR],
  ['a connection error', shirt.barcode, { drop: 'before' }, TEMPORARY_ERROR],
  ['a rejected token', shirt.barcode, { status: 401 }, TEMPORARY_ERROR],
  ['an unexpected HTTP status', shirt.barcode, { status: 201, body: { code: '1' } }, UNKNOWN_BARCODE],
  ['a response without a product', shirt.barcode, { status: 200, body: {} }, UNKNOWN_BARCODE],
] as const)(
  'after %s, an error appears and the shopper can scan again',
  async (_, code, problem, errorMessage) => {
    if ('status' in problem || 'drop' in problem)
      await simulateFault({ match: '/products/barcode/', ...problem });
    await openScanner();
    await showToCamera(code);
    await screen.findByText(errorMessage);
    expect(await getReportedEvents()).toEqual([['Scan Unsuccessful', '']]);
    const [{ url } = { url: '' }] = await getReceivedRequests('/products/barcode/');
    expect(url).toContain(`/products/barcode/${encodeURIComponent(code)}?`);

    // The error stays on the page as long as the barcode is in front of the camera.
    await showToCamera(code);
    clockOffset += 1500;
    await showToCamera(code);
    clockOffset += 1500;
    await showToCamera(code);
    expect(await countSearches()).toBe(1);
    press('Close');
    expect(screen.queryByText(errorMessage)).toBeNull();
    await showToCamera(shirt.barcode);
    await waitFor(() => expect(getRoute()?.name).toBe('Product'));
  },
);

test('if the shopper has left the scanner, a late response opens no product', async () => {
  const releaseResponse = holdResponse('/products/barcode/');
  await openScanner();
  await showToCamera(shirt.barcode);
  await screen.findByLabelText('Loading');
  press('Back');
  act(() => navigate('/scan/barcode'));
  await screen.findByTestId('camera');
  expect(screen.queryByLabelText('Loading')).toBeNull();
  await act(releaseResponse);
  expect(getRoute()?.name).toBe('Scan');
  await showToCamera(dress.barcode);
  await waitFor(() => expect(getRoute()?.params?.path).toBe(dress.path));
});

test('a barcode can be typed, and the Back button returns to the camera first', async () => {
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
  await screen.findByText(UNKNOWN_BARCODE);
  expect(search()).toBeDisabled();
  type(shirt.barcode);
  expect(screen.queryByText(UNKNOWN_BARCODE)).toBeNull();
  await simulateFault({ match: '/products/barcode/', drop: 'before' });
  fireEvent.press(search());
  await screen.findByText(TEMPORARY_ERROR);
  fireEvent.press(search());
  await waitFor(() => expect(getRoute()?.params?.path).toBe(shirt.path));
  expect(await getReportedEvents()).toEqual([
    ['Manual Barcode', '12'],
    ['Manual Barcode', shirt.barcode],
    ['Manual Barcode', shirt.barcode],
  ]);

  act(() => navigationRef.goBack());
  screen.getByDisplayValue(shirt.barcode);
  act(() => void listen.mock.lastCall?.[1]({ type: 'hardwareBackPress', timeStamp: 0 }));
  await screen.findByTestId('camera');
  press('Enter barcode');
  expect(screen.queryByDisplayValue(shirt.barcode)).toBeNull();
});

test.each([
  ['taps NOT NOW', 'NOT NOW', DENIED, /^We need your camera permissions/],
  ['denies the permission', 'ENABLE CAMERA', DENIED, /^We need your camera permissions/],
  ['has blocked the permission', 'ENABLE CAMERA', BLOCKED, /under your app settings/],
])(
  'if the shopper %s, the app explains why it needs the camera, and then closes the scanner',
  async (_, button, answer, reason) => {
    Object.assign(cameraPermission, { given: DENIED, answer });
    await openScanner();
    await screen.findByText('Enable camera');
    press(button);
    await screen.findByText(reason);
    press('Okay, Got it');
    expect(getRoute()?.name).toBe('UberHome');
  },
);

test('the camera is only on while it is allowed and the scanner is visible', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const setAppState = (state: 'background' | 'active') =>
    act(async () => {
      AppState.currentState = state;
      for (const [, listener] of listen.mock.calls) listener(state);
    });
  Object.assign(cameraPermission, { given: DENIED, answer: BLOCKED });
  await openScanner();
  await screen.findByText('Enable camera');
  press('ENABLE CAMERA');
  await screen.findByText(/under your app settings/);

  await setAppState('background');
  cameraPermission.given = GRANTED;
  await setAppState('active');
  await screen.findByTestId('camera');
  expect(screen.queryByText('Enable camera')).toBeNull();

  await setAppState('background');
  expect(screen.queryByTestId('camera')).toBeNull();
  await setAppState('active');
  await screen.findByTestId('camera');
  act(() => navigate('/in/en/cart'));
  expect(screen.queryByTestId('camera', { includeHiddenElements: true })).toBeNull();
});
