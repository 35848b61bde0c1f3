import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { AlertManager } from '@/services/alerts/alertManager';
import { Loader } from '@/services/alerts/loader';
import { AlertProvider } from './AlertProvider';
import { LoaderProvider } from './LoaderProvider';

function open(insets = { top: 24, bottom: 0 }) {
  const metrics = {
    frame: { x: 0, y: 0, width: 390, height: 800 },
    insets: { left: 0, right: 0, ...insets },
  };
  render(
    <LoaderProvider>
      <SafeAreaProvider initialMetrics={metrics}>
        <AlertProvider>
          <Text>Screen</Text>
        </AlertProvider>
      </SafeAreaProvider>
    </LoaderProvider>,
  );
}

const pass = (time: number) => act(() => jest.advanceTimersByTime(time));
/** Time until a toast has slid in. */
const ENTRANCE = 3000;

beforeEach(() => {
  jest.useFakeTimers();
  AlertManager.hide();
  Loader.hide();
});

test('a toast hides the loading overlay, stays for its duration and then calls `onHide`', () => {
  open();
  act(() => Loader.show());
  expect(screen.getByLabelText('Loading')).toBeVisible();
  const onHide = jest.fn();
  act(() => AlertManager.showToast({ message: 'Saved', type: 'success', duration: 6000, onHide }));
  expect(screen.queryByLabelText('Loading')).toBeNull();
  pass(5900);
  expect(screen.getByText('Saved')).toBeVisible();
  pass(ENTRANCE);
  expect(screen.queryByText('Saved')).toBeNull();
  expect(onHide).toHaveBeenCalledTimes(1);
});

test('a toast that replaces another stays for its own full duration', () => {
  open();
  act(() => AlertManager.showSessionExpiredMessage());
  pass(3900);
  act(() => AlertManager.showPaymentCancellationNotification());
  pass(3900);
  expect(screen.getByText('Transaction cancelled.')).toBeVisible();
  pass(ENTRANCE);
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a delivery message replaces grey messages but no errors, and stays until it is closed', () => {
  open();
  act(() => AlertManager.showErrorNotification({ message: 'Payment failed', errorCode: 'QP-NE-25' }));
  act(() => AlertManager.showDeliveryInfoUpdateNotification());
  expect(screen.getByText('Payment failed (QP-NE-25)')).toBeVisible();

  act(() => AlertManager.showFavouriteAddBasketMessage());
  act(() => AlertManager.showDeliveryInfoUpdateNotification());
  const close = () => fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  // A tap while the toast slides in is meant for the button below it.
  close();
  pass(60000);
  expect(screen.getByText(/^Your estimated delivery date/)).toBeVisible();
  close();
  expect(screen.queryByRole('alert')).toBeNull();
});

test.each([
  ['a delivery message', 'showDeliveryInfoUpdateNotification', { top: 24, bottom: 0 }, { bottom: 147 }],
  [
    "a delivery message above a phone's system bar",
    'showDeliveryInfoUpdateNotification',
    { top: 24, bottom: 34 },
    { bottom: 131 },
  ],
  ['a message about favourites', 'showFavouriteAddBasketMessage', { top: 24, bottom: 0 }, { top: 84 }],
  ['any other toast', 'showToast', { top: 24, bottom: 0 }, { top: 24 }],
] as const)('%s has the right distance from the edge of the screen', (_, show, insets, position) => {
  open(insets);
  act(() => AlertManager[show]());
  expect(screen.getByTestId('toast')).toHaveStyle(position);
});
