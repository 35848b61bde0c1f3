import { act, fireEvent, screen } from '@testing-library/react-native';
import { resetAppAndSandbox, setStoredValues, simulateFault } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import {
  getDeliverySlotsState,
  retryDeliverySlots,
  setDeliverySlots,
  showDeliverySlotsFeatureShimmer,
} from '../../state/deliverySlots';
import { getCheckoutModal } from '../../state/page';
import { DeliverySlotsSection } from './DeliverySlotsSection';
import { FurnitureItemsDrawer } from './FurnitureItemsDrawer';

const MORNING = { startTime: '9:00', endTime: '1:00', expressSlot: false };
const MIDDAY = { startTime: '11:00', endTime: '5:00', expressSlot: false };

const SlotPicker = () => (
  <>
    <DeliverySlotsSection />
    <FurnitureItemsDrawer />
  </>
);

async function openPicker() {
  const { store } = await openRoute('QuickCheckout', {}, SlotPicker);
  const set = (state: Parameters<typeof setDeliverySlots>[0]) =>
    act(() => void store.dispatch(setDeliverySlots(state)));
  set({
    showDeliverySlotFeature: true,
    furnitureItems: [{ title: 'Sofa', qty: 2, images: {} }],
    deliverySlots: [
      { date: 'Sat Jan 25 2025', slots: [MORNING, MIDDAY] },
      { date: 'Sun Jan 26 2025', slots: [] },
      { date: 'Mon Jan 27 2025', slots: [MIDDAY] },
    ],
  });
  return { store, set };
}
const getDay = (name: string) => screen.getByRole('radio', { name });

beforeEach(resetAppAndSandbox);

test('selecting a day also selects its first slot, and days without slots are disabled', async () => {
  const { store } = await openPicker();
  fireEvent.press(getDay('27 Jan Mon'));
  fireEvent.press(getDay('25 Jan Sat'));
  expect(getDay('25 Jan Sat')).toBeChecked();
  expect(getDay('27 Jan Mon')).not.toBeChecked();
  screen.getByText('Your order will be delivered on 25 Jan (sat) between 9:00 am and 1:00 pm');

  fireEvent.press(getDay('26 Jan Sun'));
  expect(getDay('26 Jan Sun')).toBeDisabled();
  expect(getDeliverySlotsState(store.getState())).toMatchObject({
    selectedDeliverySlotDate: 'Sat Jan 25 2025',
    selectedDeliverySlot: MORNING,
  });
});

test('no delivery days are shown while they are loading, or if there is an error message', async () => {
  const { store, set } = await openPicker();
  act(() => void store.dispatch(showDeliverySlotsFeatureShimmer()));
  screen.getByText('Choose a delivery date');
  expect(screen.queryAllByRole('radio')).toEqual([]);
  set({ showShimmer: false, deliverySlots: [], errorMessage: 'The van is full' });
  screen.getByText('The van is full');
  expect(screen.queryByText('Choose a delivery date')).toBeNull();
});

test('a "Try again" button appears after a server error, but not after a client error', async () => {
  setStoredValues({ _kvnub: 'cart' });
  const { store, set } = await openPicker();
  set({ deliverySlots: [] });
  const days = { concept: 'NESTERRA', deliverySlots: [{ date: 'Mon Jan 27 2025', slots: [MIDDAY] }] };
  await simulateFault({ match: 'slots?', times: 3, status: 500 });
  await simulateFault({ match: 'slots?', status: 200, body: { deliverySlots: [days] } });
  await simulateFault({ match: 'slots?', status: 400 });
  const retry = () => act(() => void store.dispatch(retryDeliverySlots()));
  retry();
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByRole('radio', { name: '27 Jan Mon' });
  retry();
  await screen.findByText(/unable to deliver/);
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
});

test('the drawer lists the furniture that is delivered on the selected day', async () => {
  const { store, set } = await openPicker();
  fireEvent.press(screen.getByRole('button', { name: 'View' }));
  expect(getCheckoutModal(store.getState()).type).toBe('SHOW_MWEB_DELIVERY_SLOTS_ITEMS_DRAWER');
  screen.getByText('Sofa');
  screen.getByText('Qty: 2');
  fireEvent.press(screen.getByRole('button', { name: 'OKAY' }));
  expect(getCheckoutModal(store.getState()).show).toBe(false);
  set({ furnitureItems: [] });
  expect(screen.queryByRole('button', { name: 'View' })).toBeNull();
});
