import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { readStoredValue } from '@/services/storage';
import { OverlayHost } from '@/ui/views/Overlay';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { simulatedLocation } from '../../../../jest/location';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import { getLocationError } from '../state/deliveryLocation';
import { DeliveryLocation } from './DeliveryLocation';

const PHONE = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 47, bottom: 34, left: 0, right: 0 },
};
const NOT_SERVED = "We're sorry! This pincode is either invalid or not-serviceable";
const Stack = createNativeStackNavigator<{ UberHome: undefined; Product: undefined }>();

/** Waits until the components have read from storage. */
const waitForStorage = () => readStoredValue('nothing');

/** Opens the home page, from which a test can go to a product page. */
async function openHome() {
  const navigation = createNavigationContainerRef<{ UberHome: undefined; Product: undefined }>();
  const { store } = startApp();
  render(
    <Provider store={store}>
      <SafeAreaProvider initialMetrics={PHONE}>
        <NavigationContainer ref={navigation}>
          <OverlayHost>
            <Stack.Navigator>
              <Stack.Screen name="UberHome">{() => <DeliveryLocation page="UberHome" />}</Stack.Screen>
              <Stack.Screen name="Product">{() => <DeliveryLocation page="Product" pid="7" />}</Stack.Screen>
            </Stack.Navigator>
          </OverlayHost>
        </NavigationContainer>
      </SafeAreaProvider>
    </Provider>,
  );
  await act(waitForStorage);
  return { store, navigation };
}

const getLocationBar = () => screen.getAllByTestId('personalization_deliver_to_title').at(-1);
const press = async (name: string) => {
  fireEvent.press(screen.getAllByRole('button', { name }).at(-1));
  await act(waitForStorage);
};
const advanceTime = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const enterPincode = (text: string) => fireEvent.changeText(screen.getByLabelText('Pincode'), text);

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => jest.useRealTimers());

test('a guest sees errors for wrong pincodes, and the city of a valid one', async () => {
  await openHome();
  await press('Enable location for a better experience');
  await press('Enter your pincode');
  enterPincode('41100');
  await press('SUBMIT');
  screen.getByText('Please enter a valid 6-digit pincode');
  expect(await getReceivedRequests('geosegment')).toEqual([]);

  enterPincode('999999');
  await press('SUBMIT');
  await screen.findByText(NOT_SERVED);
  enterPincode('411 001');
  expect(screen.queryByRole('alert')).toBeNull();
  await press('SUBMIT');
  await waitFor(() => expect(getLocationBar()).toHaveTextContent('Delivering to pune 411001'));
  await waitFor(() => expect(screen.queryByLabelText('Pincode')).toBeNull());
});

test("the bar doesn't ask for a location before the stored one has been read", async () => {
  setStoredValues({ _kvnucity: 'Pune', _kvnupin: '411001' });
  const opened = openHome();
  expect(getLocationBar()).toHaveTextContent('');
  await opened;
  expect(getLocationBar()).toHaveTextContent('Delivering to pune 411001');
});

test("an error of the device's position doesn't appear in the pincode form", async () => {
  const getUsualPosition = simulatedLocation.current;
  simulatedLocation.current = () => Promise.reject(new Error());
  const { store } = await openHome();
  await press('Enable location for a better experience');
  await press('Share your current location');
  await press('Enter your pincode');
  enterPincode('4110');
  await advanceTime(11000);
  expect(getLocationError(store.getState()).errorMessage).toBeDefined();
  expect(screen.queryByRole('alert')).toBeNull();
  simulatedLocation.current = getUsualPosition;
});

test("a signed-in shopper sees which saved address is selected, and which isn't served", async () => {
  const [asha] = sandboxData.shoppers;
  setStoredValues({
    loggedIn_access_token: issueTokens(asha).access_token,
    _kvnemail: asha?.uid,
    _kvnuaddressid: asha?.addresses[0]?.id,
  });
  await openHome();
  await press('Enable location for a better experience');
  await screen.findByRole('radio', { name: /^Asha Menon/, checked: true });

  const parents = screen.getByRole('radio', { name: /^Sudha Menon/ });
  await simulateFault({
    match: 'geosegment',
    status: 200,
    body: { message: 'pincode.conversion.exception' },
  });
  fireEvent.press(parents);
  expect(parents).toBeChecked();
  await screen.findByText(NOT_SERVED);
  expect(parents).not.toBeChecked();
  await advanceTime(5000);
  expect(screen.queryByText(NOT_SERVED)).toBeNull();
  expect(parents).not.toBeChecked();

  await press('Close');
  await advanceTime(300);
  await press('Enable location for a better experience');
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent(/^Asha Menon/);

  fireEvent.press(screen.getByRole('radio', { name: /^Sudha Menon/ }));
  await waitFor(() => expect(getLocationBar()).toHaveTextContent('Delivering to kochi 682036'));
  await advanceTime(500);
  expect(await readStoredValue('_kvnuaddressid')).toBe(asha?.addresses[1]?.id);
});

test('a guest who wants to choose a saved address can sign in', async () => {
  const { store } = await openHome();
  await press('Enable location for a better experience');
  await press('Login to select a saved address');
  expect(store.getState()).toMatchObject({
    loginSource: { source: 'UberHome' },
    signInSignUpReducer: { openSignUp: true },
    personalisation: { modal: { show: false } },
  });
});

test('if two open screens have a location bar, only the one in front shows the drawer', async () => {
  const { navigation } = await openHome();
  await act(async () => navigation.navigate('Product'));
  await press('Enable location for a better experience');
  expect(screen.getAllByText('Choose your location')).toHaveLength(1);
});
