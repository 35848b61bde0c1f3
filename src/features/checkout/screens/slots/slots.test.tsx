import { act, fireEvent, screen } from '@testing-library/react-native';
import { fault, freshStart, remember } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import {
  getDeliverySlotDetailsSelector,
  retryDeliverySlots,
  setDeliverySlotsFeatureStateFromApiResponse,
  showDeliverySlotsFeatureShimmer,
} from '../../state/deliverySlots';
import { getModalData } from '../../state/page';
import { DeliverySlotsFeatureSection } from './DeliverySlotsFeatureSection';
import { MWebDeliverySlotsItemsDrawer } from './MWebDeliverySlotsItemsDrawer';

const MORNING = { startTime: '9:00', endTime: '1:00', expressSlot: false };
const LATER = { startTime: '11:00', endTime: '5:00', expressSlot: false };

const Picker = () => (
  <>
    <DeliverySlotsFeatureSection />
    <MWebDeliverySlotsItemsDrawer />
  </>
);

async function open() {
  const { store } = await openRoute('QuickCheckout', {}, Picker);
  const set = (state: Parameters<typeof setDeliverySlotsFeatureStateFromApiResponse>[0]) =>
    act(() => void store.dispatch(setDeliverySlotsFeatureStateFromApiResponse(state)));
  set({
    showDeliverySlotFeature: true,
    furnitureItems: [{ title: 'Sofa', qty: 2, images: {} }],
    deliverySlots: [
      { date: 'Sat Jan 25 2025', slots: [MORNING, LATER] },
      { date: 'Sun Jan 26 2025', slots: [] },
      { date: 'Mon Jan 27 2025', slots: [LATER] },
    ],
  });
  return { store, set };
}
const day = (name: string) => screen.getByRole('radio', { name });

beforeEach(freshStart);

test('a day is booked with its first hours, unless the van is full', async () => {
  const { store } = await open();
  fireEvent.press(day('27 Jan Mon'));
  fireEvent.press(day('25 Jan Sat'));
  expect(day('25 Jan Sat')).toBeChecked();
  expect(day('27 Jan Mon')).not.toBeChecked();
  screen.getByText('Your order will be delivered on 25 Jan (sat) between 9:00 am and 1:00 pm');

  fireEvent.press(day('26 Jan Sun'));
  expect(day('26 Jan Sun')).toBeDisabled();
  expect(getDeliverySlotDetailsSelector(store.getState())).toMatchObject({
    selectedDeliverySlotDate: 'Sat Jan 25 2025',
    selectedDeliverySlot: MORNING,
  });
});

test('while other days are on their way none can be chosen, and where there are none the reason stands alone', async () => {
  const { store, set } = await open();
  act(() => void store.dispatch(showDeliverySlotsFeatureShimmer()));
  screen.getByText('Choose a delivery date');
  expect(screen.queryAllByRole('radio')).toEqual([]);
  set({ showShimmer: false, deliverySlots: [], errorMessage: 'The van is full' });
  screen.getByText('The van is full');
  expect(screen.queryByText('Choose a delivery date')).toBeNull();
});

test('where nobody could say when the van comes, the shopper asks again; a refusal is final', async () => {
  remember({ _kvnub: 'cart' });
  const { store, set } = await open();
  set({ deliverySlots: [] });
  const days = { concept: 'NESTERRA', deliverySlots: [{ date: 'Mon Jan 27 2025', slots: [LATER] }] };
  await fault({ match: 'slots?', times: 3, status: 500 });
  await fault({ match: 'slots?', status: 200, body: { deliverySlots: [days] } });
  await fault({ match: 'slots?', status: 400 });
  const ask = () => act(() => void store.dispatch(retryDeliverySlots()));
  ask();
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByRole('radio', { name: '27 Jan Mon' });
  ask();
  await screen.findByText(/unable to deliver/);
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
});

test('the drawer names the products that come with the van', async () => {
  const { store, set } = await open();
  fireEvent.press(screen.getByRole('button', { name: 'View' }));
  expect(getModalData(store.getState()).type).toBe('SHOW_MWEB_DELIVERY_SLOTS_ITEMS_DRAWER');
  screen.getByText('Sofa');
  screen.getByText('Qty: 2');
  fireEvent.press(screen.getByRole('button', { name: 'OKAY' }));
  expect(getModalData(store.getState()).show).toBe(false);
  set({ furnitureItems: [] });
  expect(screen.queryByRole('button', { name: 'View' })).toBeNull();
});
