import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { AlertManager } from '@/services/alerts/alertManager';
import { Loader } from '@/services/alerts/loader';
import { AlertProvider } from './AlertProvider';
import { LoaderProvider } from './LoaderProvider';

function renderApp(insets = { top: 24, bottom: 0 }) {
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

const advanceTime = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));
/** Time until a toast has slid in. */
const ENTRANCE_MS = 3000;

beforeEach(() => {
  jest.useFakeTimers();
  AlertManager.hide();
  Loader.hide();
});

test('a toast hides the loading overlay, stays for its duration and then calls `onHide`', () => {
  renderApp();
  act(() => Loader.show());
  expect(screen.getByLabelText('Loading')).toBeVisible();
  const onHide = jest.fn();
  act(() => AlertManager.showToast({ message: 'Saved', type: 'success', duration: 6000, onHide }));
  expect(screen.queryByLabelText('Loading')).toBeNull();
  advanceTime(5900);
  expect(screen.getByText('Saved')).toBeVisible();
  advanceTime(ENTRANCE_MS);
  expect(screen.queryByText('Saved')).toBeNull();
  expect(onHide).toHaveBeenCalledTimes(1);
});

test('if a toast replaces another, it stays for its own full duration', () => {
  renderApp();
  act(() => AlertManager.showSessionExpiredMessage());
  advanceTime(3900);
  act(() => AlertManager.showPaymentCancellationNotification());
  advanceTime(3900);
  expect(screen.getByText('Transaction cancelled.')).toBeVisible();
  advanceTime(ENTRANCE_MS);
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a delivery message replaces grey messages but no errors, and stays until it is closed', () => {
  renderApp();
  act(() => AlertManager.showErrorNotification({ message: 'Payment failed', errorCode: 'QP-NE-25' }));
  act(() => AlertManager.showDeliveryInfoUpdateNotification());
  expect(screen.getByText('Payment failed (QP-NE-25)')).toBeVisible();

  act(() => AlertManager.showFavouriteAddBasketMessage());
  act(() => AlertManager.showDeliveryInfoUpdateNotification());
  const close = () => fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  // While the toast slides in, it ignores taps, because they are meant for the button below it.
  close();
  advanceTime(60000);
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
  renderApp(insets);
  act(() => AlertManager[show]());
  expect(screen.getByTestId('toast')).toHaveStyle(position);
});
