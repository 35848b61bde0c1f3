import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { UnknownAction } from 'redux';
import { updateCartDetailsPostMergeCart } from '@/features/basket/state/cart';
import type { CartAnswer, CartAnswerEntry, CartAnswerProduct } from '@/features/basket/state/cartAnswer';
import { getFormattedCartResponseData } from '@/features/basket/state/formattedCart';
import { personalisationGetGeoUserSegmentSuccess } from '@/features/location/state/userSegments';
import { navigationRef } from '@/services/navigation/navigation';
import { freshStart, sdkEvents } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { quickCheckoutPincodeServiceabilitySuccess } from '../../state/addresses';
import { getCartDataFromResponse, updateCartDataAction } from '../../state/cart';
import { updateSelectedDeliverySlotDetailsState } from '../../state/deliverySlots';
import { showPaymentsSectionAction } from '../../state/page';
import { CLICK_AND_COLLECT, changeShippingMethod } from '../../state/shipping';
import { BottomSection } from '../page/BottomSection';
import { MobileQuickCheckoutPriceBreakUp, PriceBreakupTitle } from './MobileQuickCheckoutPriceBreakUp';
import { QuickCheckoutOrderSummary } from './QuickCheckoutOrderSummary';

beforeEach(freshStart);

/** A route that draws nothing itself. */
const BARE = 'Search';

const cart = (answer: CartAnswer) => updateCartDataAction(getCartDataFromResponse(answer));

const collected = changeShippingMethod(CLICK_AND_COLLECT);
const booked = updateSelectedDeliverySlotDetailsState({ selectedDeliverySlotDate: 'Sat Jan 25 2025' });
const inFourDays = quickCheckoutPincodeServiceabilitySuccess({ deliveryEstimate: 4 });

const inDays = { tatDeliveryEstimate: '3' };
const onDate = { ...inDays, tatDeliveryEstimatedDateMessage: 'Fri, 25 Dec' };
const line = (product: CartAnswerProduct, more: Partial<CartAnswerEntry> = {}): CartAnswerEntry => ({
  quantity: 2,
  totalPrice: { value: 499.5 },
  deliveryEstimateTatData: onDate,
  product: { name: 'Thing', ...product },
  ...more,
});
const combo = (products: number, price: number): CartAnswerEntry => ({
  multiProductPromotion: true,
  productPromoMsg: 'Mix and match',
  totalPrice: { value: price },
  deliveryEstimateTatData: onDate,
  entries: Array.from({ length: products }, (_, at) => line({ code: `${at}` })),
});
const sofa = { conceptDelivery: true };
const names = { receiverName: 'Asha', senderName: 'Ravi' };

test.each<[what: string, entry: CartAnswerEntry, shown: string, ...UnknownAction[]]>([
  ['the days until a parcel comes', line({}, { deliveryEstimateTatData: inDays }), 'Delivery in 3 days'],
  ['the date of a parcel', line({}), 'Expected by Fri, 25 Dec'],
  ['nothing of delivery where it is collected', line({}), '', collected],
  ['nothing of an unknown date', line(sofa, { deliveryEstimateTatData: {} }), '', booked],
  [
    'that furniture needs a slot',
    line(sofa, { deliveryEstimateTatData: inDays }),
    'Delivery by Select delivery slot',
  ],
  ['the slot of furniture', line(sofa), 'Expected by 25/1/2025', booked],
  [
    'whom a gift card is for, and from',
    line({ isGiftCard: true }, names),
    'INSTANT DELIVERYReceiver: AshaSender: Ravi',
  ],
  ['that a membership is there at once', line({ subscriptionItem: true }), 'INSTANT DELIVERY'],
])('a row tells %s', async (_what, entry, shown, ...actions) => {
  const { store } = await openRoute(BARE, {}, QuickCheckoutOrderSummary);
  act(() => [cart({ entries: [entry] }), ...actions].forEach(store.dispatch));
  fireEvent.press(screen.getByRole('button', { name: /Order summary/ }));
  expect(screen.root).toHaveTextContent(`Order summaryHideThing₹ 499.5Qty: 2${shown}`);
});

test('a combo shows four of its products and counts them all; only a single product is free', async () => {
  const { store } = await openRoute(BARE, {}, QuickCheckoutOrderSummary);
  const show = (...actions: UnknownAction[]) => act(() => actions.forEach(store.dispatch));
  show(cart({ entries: [combo(6, 999)] }), inFourDays);
  fireEvent.press(screen.getByRole('button', { name: /Order summary/ }));
  expect(screen.getAllByTestId('ORDER_SUMMARY.COMBO_ITEM.IMAGE')).toHaveLength(4);
  screen.getByText('+ 2 more');
  screen.getByText('₹ 999');
  screen.getByText('Qty: 12');
  screen.getByText('Delivery by 4 days');

  show(cart({ entries: [combo(4, 0), line({}, { totalPrice: { value: 0 } })] }), collected);
  expect(screen.queryByTestId('ORDER_SUMMARY.COMBO_ITEM.MORE_TEXT')).toBeNull();
  expect(screen.root).toHaveTextContent('Order summaryHideMix and match₹ 0Qty: 8ThingFreeQty: 2');
});

test('each opening is told to the page around it and to analytics, with the step', async () => {
  const onDetailsExpand = jest.fn();
  const { store } = await openRoute(BARE, {}, () => (
    <QuickCheckoutOrderSummary onDetailsExpand={onDetailsExpand} />
  ));
  const tap = () => fireEvent.press(screen.getByRole('button', { name: /Order summary/ }));
  tap();
  tap();
  act(() => void store.dispatch(showPaymentsSectionAction()));
  tap();
  expect(onDetailsExpand).toHaveBeenCalledTimes(2);
  const told = async () =>
    (await sdkEvents()).filter(({ data }) => data.eventAction === 'Order Summary').map(({ name }) => name);
  await waitFor(async () => expect(await told()).toEqual(['shippingPage', 'paymentPage']));
});

const member = personalisationGetGeoUserSegmentSuccess({ segmentData: ['MEMBERSHIP'] });
const free = { charges: { shippingCharge: 0 }, deliveryMode: { code: 'x-segment-free-shipping' } };

test.each<[what: string, answer: CartAnswer, note: boolean, ...UnknownAction[]]>([
  ['a member', free, true, member],
  ['someone else', free, false],
  ['a member who pays for it', { ...free, charges: { shippingCharge: 49 } }, false, member],
  ['a member whose basket is large enough', { charges: free.charges }, false, member],
])('the reason for free shipping, for %s', async (_who, answer, isTold, ...actions) => {
  const { store } = await openRoute(BARE, {}, () => (
    <MobileQuickCheckoutPriceBreakUp closeModal={jest.fn()} button={null} />
  ));
  act(() => [cart(answer), ...actions].forEach(store.dispatch));
  expect(screen.queryAllByText('Free with LUMEX subscription')).toHaveLength(isTold ? 1 : 0);
});

test('nobody is told that the order costs nothing while the checkout still reckons', async () => {
  const { store } = await openRoute(BARE, {}, BottomSection);
  const total = screen.getByTestId('quick_checkout_bottom_section_price_details_price_value');
  expect(total).toHaveTextContent(/^$/);
  const basket = { code: 'a', totalPrice: { value: 1299 } };
  act(() => void store.dispatch(updateCartDetailsPostMergeCart(getFormattedCartResponseData(basket))));
  expect(total).toHaveTextContent('₹1299');
  act(() => void store.dispatch(cart({ ...basket, totalPrice: { value: 0 } })));
  expect(total).toHaveTextContent('₹0');
});

test('the price opens up, and leads to its explanations', async () => {
  const closeModal = jest.fn();
  const { store } = await openRoute(BARE, {}, () => (
    <>
      <Text>
        <PriceBreakupTitle />
      </Text>
      <MobileQuickCheckoutPriceBreakUp closeModal={closeModal} button={null} />
    </>
  ));
  const answer: CartAnswer = {
    totalUnitCount: 1,
    totalPrice: { value: 1299.5 },
    membershipDiscounts: { value: 40 },
    membershipTotalSavings: 40,
    charges: { convenienceFee: 0, furnitureCharge: 499 },
  };
  act(() => void store.dispatch(cart(answer)));
  screen.getByText(/1 Product$/);
  screen.getByText('₹1299.5');
  screen.getByText('₹499');
  const savings = screen.getByRole('button', { name: /LUMEX membership savings/ });
  fireEvent.press(savings);
  screen.getByText('₹40');
  fireEvent.press(savings);
  expect(screen.queryByText('₹40')).toBeNull();

  fireEvent.press(screen.getByRole('button', { name: 'Hide' }));
  expect(closeModal).toHaveBeenCalledTimes(1);
  fireEvent.press(screen.getByRole('button', { name: 'Details' }));
  expect(closeModal).toHaveBeenCalledTimes(2);
  expect(navigationRef.getCurrentRoute()?.params).toMatchObject({ path: '/in/en/helpShipping' });
});
