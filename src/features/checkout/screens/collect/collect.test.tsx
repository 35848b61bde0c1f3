import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { useSelector } from 'react-redux';
import { getDeliveryLocation } from '@/features/location/state/deliveryLocation';
import { toSandboxUrlIfNeeded } from '@/platform/hosts';
import { OverlayHost } from '@/ui/views/Overlay';
import { getSdkEvents, resetAppAndSandbox } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import {
  CLICK_AND_COLLECT,
  type CustomerData,
  changeShippingMethod,
  getClickAndCollectCustomerData,
  getSelectedShippingMethod,
  isCollectionContactValid,
  setClickAndCollectCustomer,
  setClickAndCollectStores,
} from '../../state/shipping';
import { ClickAndCollectForm } from './ClickAndCollectForm';

const STORES = [
  { displayName: 'Auralis Dadar', address: { formattedAddress: 'Central Mall, MUMBAI 400001' } },
  { displayName: 'Auralis Saket', address: { formattedAddress: 'Shop 4 (upper floor), New Delhi 110001' } },
  { displayName: 'Auralis Mall', address: { formattedAddress: 'Lake View Road, Kochi 682001' } },
  { displayName: 'Auralis Online', address: {} },
].map(({ displayName, address }, at) => ({
  name: `store-${at}`,
  displayName,
  address: { ...address, postalCode: address.formattedAddress?.slice(-6) },
  geoPoint: { latitude: 19.08, longitude: 72.88 },
  isDefault: at === 1,
}));
const NAMES = STORES.map(({ displayName }) => displayName);

const Panel = () => (
  <OverlayHost>
    {useSelector(getSelectedShippingMethod) === CLICK_AND_COLLECT && <ClickAndCollectForm />}
  </OverlayHost>
);

async function openForm(customer: CustomerData = {}) {
  const { store } = await openRoute('QuickCheckout', {}, Panel);
  act(() => {
    store.dispatch(setClickAndCollectStores({ posList: STORES }));
    store.dispatch(setClickAndCollectCustomer(customer));
    store.dispatch(changeShippingMethod(CLICK_AND_COLLECT));
  });
  return store;
}
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const openStoreList = () => press('Search by city, locality or mall name');
const typeInto = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const getShownNames = () =>
  screen.queryAllByTestId(/^shipping_click_collect_store_name_/).map(({ props }) => props.children);

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => jest.useRealTimers());

test.each([
  ['mumbai', ['Auralis Dadar']],
  [' MALL ', ['Auralis Dadar']],
  ['(', ['Auralis Saket']],
  ['  ', NAMES.slice(0, 3)],
  ['.*', []],
])('a search for "%s" finds the stores whose address contains this text', async (text, found) => {
  await openForm();
  openStoreList();
  expect(getShownNames()).toEqual(NAMES);
  typeInto('Search by city, locality or mall name', text);
  await waitFor(() => expect(getShownNames()).toEqual(found));
  expect(screen.queryAllByText(`No results found for "${text}"`)).toHaveLength(found.length ? 0 : 1);
});

test('the selected store is shown, and its pincode becomes the delivery location', async () => {
  const store = await openForm();
  openStoreList();
  fireEvent.press(screen.getByTestId('shipping_click_collect_store_select_button_1'));
  expect(screen.getByTestId('shipping_click_collect_selected_store_name')).toHaveTextContent('Auralis Saket');
  await waitFor(() => expect(screen.queryByRole('header', { name: 'Select store' })).toBeNull());
  await waitFor(() => expect(getDeliveryLocation(store.getState()).pincode).toBe('110001'));
  const [report] = await getSdkEvents('shippingPage');
  expect(report?.data).toMatchObject({ eventLabel: STORES[1]?.address.formattedAddress });

  const map = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  press('View in map');
  expect(map).toHaveBeenCalledWith(
    toSandboxUrlIfNeeded('https://maps.example/maps/search/?api=1&query=19.08%2C72.88'),
  );
});

test('the Back button closes the list of stores and keeps the selected one', async () => {
  await openForm();
  openStoreList();
  fireEvent.press(screen.getByTestId('shipping_click_collect_store_select_button_0'));
  press('Change store');
  await screen.findByRole('header', { name: 'Select store' });
  fireEvent.press(screen.getByTestId('shipping_click_collect_back_button'));
  await waitFor(() => expect(screen.queryByRole('header', { name: 'Select store' })).toBeNull());
  expect(screen.getByTestId('shipping_click_collect_selected_store_name')).toHaveTextContent('Auralis Dadar');
});

test('only valid contact details are stored for the order while the shopper types', async () => {
  const store = await openForm({
    customerName: 'Asha Rao',
    mobileNumber: '9876543210',
    email: 'asha@mail.example',
  });
  const contact = () => getClickAndCollectCustomerData(store.getState());
  const isContactValid = () => isCollectionContactValid(store.getState());
  expect(isContactValid()).toBe(true);

  typeInto('Mobile Number', '98765');
  typeInto('Full Name', 'Asha Ra');
  expect(screen.getByLabelText('Mobile Number').props.value).toBe('98765');
  screen.getByText('Please enter a valid 10-digit mobile number');
  expect(isContactValid()).toBe(false);
  typeInto('Full Name', 'Asha R2');
  screen.getByText('Please enter alphabets only');
  expect(contact()).toEqual({
    customerName: 'Asha Ra',
    mobileNumber: '9876543210',
    email: 'asha@mail.example',
  });

  typeInto('Full Name', 'Ravi Rao');
  typeInto('Mobile Number', '+91 87654 32109');
  expect(screen.queryAllByRole('alert')).toEqual([]);
  expect(isContactValid()).toBe(true);
  expect(contact()).toEqual({
    customerName: 'Ravi Rao',
    mobileNumber: '8765432109',
    email: 'asha@mail.example',
  });
});

test.each([
  ['a name with a leading space shows an error', 'Full Name', ' Asha', 'Please enter alphabets only'],
  ['an empty name shows an error', 'Full Name', '', 'Enter your full name'],
  ['a leading 0 is removed from a phone number', 'Mobile Number', '09876543210', undefined],
  [
    'a phone number that is too short shows an error',
    'Mobile Number',
    '0987654321',
    'Please enter a valid 10-digit mobile number',
  ],
  ['an empty phone number shows an error', 'Mobile Number', '', 'Please enter your mobile number'],
])('after the shopper has left the field, %s', async (_, label, text, problem) => {
  await openForm();
  const field = screen.getByLabelText(label);
  fireEvent(field, 'blur');
  expect(screen.queryByRole('alert')).toBeNull();
  fireEvent.changeText(field, '1');
  fireEvent.changeText(field, text);
  fireEvent(field, 'blur');
  expect(screen.queryAllByRole('alert').map(({ props }) => props.children)).toEqual(problem ? [problem] : []);
});
