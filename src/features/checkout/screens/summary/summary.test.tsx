import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { UnknownAction } from 'redux';
import { updateCartDetailsPostMergeCart } from '@/features/basket/state/cart';
import type {
  CartResponse,
  CartResponseEntry,
  CartResponseProduct,
} from '@/features/basket/state/cartResponse';
import { toFormattedCart } from '@/features/basket/state/formattedCart';
import { userSegmentsSuccess } from '@/features/location/state/userSegments';
import { navigationRef } from '@/services/navigation/navigation';
import { getSdkEvents, resetAppAndSandbox } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { pincodeServiceabilitySuccess } from '../../state/addresses';
import { getCartDataFromResponse, updateCartDataAction } from '../../state/cart';
import { updateSelectedDeliverySlotDetailsState } from '../../state/deliverySlots';
import { showPaymentsSectionAction } from '../../state/page';
import { CLICK_AND_COLLECT, changeShippingMethod } from '../../state/shipping';
import { BottomSection } from '../page/BottomSection';
import { CheckoutPriceBreakup, PriceBreakupTitle } from './CheckoutPriceBreakup';
import { QuickCheckoutOrderSummary } from './QuickCheckoutOrderSummary';

beforeEach(resetAppAndSandbox);

/** Route whose header is empty, so that only the tested component is shown. */
const EMPTY_ROUTE = 'Search';

const updateCart = (response: CartResponse) => updateCartDataAction(getCartDataFromResponse(response));

const chooseCollection = changeShippingMethod(CLICK_AND_COLLECT);
const chooseSlot = updateSelectedDeliverySlotDetailsState({ selectedDeliverySlotDate: 'Sat Jan 25 2025' });
const setEstimateOfFourDays = pincodeServiceabilitySuccess({ deliveryEstimate: 4 });

const ESTIMATE_IN_DAYS = { tatDeliveryEstimate: '3' };
const ESTIMATE_WITH_DATE = { ...ESTIMATE_IN_DAYS, tatDeliveryEstimatedDateMessage: 'Fri, 25 Dec' };
const createEntry = (
  product: CartResponseProduct,
  more: Partial<CartResponseEntry> = {},
): CartResponseEntry => ({
  quantity: 2,
  totalPrice: { value: 499.5 },
  deliveryEstimateTatData: ESTIMATE_WITH_DATE,
  product: { name: 'Thing', ...product },
  ...more,
});
const createCombo = (products: number, price: number): CartResponseEntry => ({
  multiProductPromotion: true,
  productPromoMsg: 'Mix and match',
  totalPrice: { value: price },
  deliveryEstimateTatData: ESTIMATE_WITH_DATE,
  entries: Array.from({ length: products }, (_, at) => createEntry({ code: `${at}` })),
});
const FURNITURE = { conceptDelivery: true };
const GIFT_CARD_NAMES = { receiverName: 'Asha', senderName: 'Ravi' };

const PRODUCT_ROWS: [what: string, entry: CartResponseEntry, shown: string, ...UnknownAction[]][] = [
  [
    'the days until a parcel arrives',
    createEntry({}, { deliveryEstimateTatData: ESTIMATE_IN_DAYS }),
    'Delivery in 3 days',
  ],
  ['the delivery date of a parcel', createEntry({}), 'Expected by Fri, 25 Dec'],
  ['no delivery date if the order is collected', createEntry({}), '', chooseCollection],
  [
    'no delivery date if it is unknown',
    createEntry(FURNITURE, { deliveryEstimateTatData: {} }),
    '',
    chooseSlot,
  ],
  [
    'that furniture needs a delivery slot',
    createEntry(FURNITURE, { deliveryEstimateTatData: ESTIMATE_IN_DAYS }),
    'Delivery by Select delivery slot',
  ],
  ['the chosen delivery day of furniture', createEntry(FURNITURE), 'Expected by 25/1/2025', chooseSlot],
  [
    'the receiver and the sender of a gift card',
    createEntry({ isGiftCard: true }, GIFT_CARD_NAMES),
    'INSTANT DELIVERYReceiver: AshaSender: Ravi',
  ],
  ['the instant delivery of a membership', createEntry({ subscriptionItem: true }), 'INSTANT DELIVERY'],
];
test.each(PRODUCT_ROWS)('a row of the summary shows %s', async (_what, entry, shown, ...actions) => {
  const { store } = await openRoute(EMPTY_ROUTE, {}, QuickCheckoutOrderSummary);
  act(() => [updateCart({ entries: [entry] }), ...actions].forEach(store.dispatch));
  fireEvent.press(screen.getByRole('button', { name: /Order summary/ }));
  expect(screen.root).toHaveTextContent(`Order summaryHideThing₹ 499.5Qty: 2${shown}`);
});

test('a combo shows four images and the quantity of all its products, but never "Free"', async () => {
  const { store } = await openRoute(EMPTY_ROUTE, {}, QuickCheckoutOrderSummary);
  const show = (...actions: UnknownAction[]) => act(() => actions.forEach(store.dispatch));
  show(updateCart({ entries: [createCombo(6, 999)] }), setEstimateOfFourDays);
  fireEvent.press(screen.getByRole('button', { name: /Order summary/ }));
  expect(screen.getAllByTestId('ORDER_SUMMARY.COMBO_ITEM.IMAGE')).toHaveLength(4);
  screen.getByText('+ 2 more');
  screen.getByText('₹ 999');
  screen.getByText('Qty: 12');
  screen.getByText('Delivery by 4 days');

  show(
    updateCart({ entries: [createCombo(4, 0), createEntry({}, { totalPrice: { value: 0 } })] }),
    chooseCollection,
  );
  expect(screen.queryByTestId('ORDER_SUMMARY.COMBO_ITEM.MORE_TEXT')).toBeNull();
  expect(screen.root).toHaveTextContent('Order summaryHideMix and match₹ 0Qty: 8ThingFreeQty: 2');
});

test('opening the summary calls `onDetailsExpand` and reports the current step', async () => {
  const onDetailsExpand = jest.fn();
  const { store } = await openRoute(EMPTY_ROUTE, {}, () => (
    <QuickCheckoutOrderSummary onDetailsExpand={onDetailsExpand} />
  ));
  const tap = () => fireEvent.press(screen.getByRole('button', { name: /Order summary/ }));
  tap();
  tap();
  act(() => void store.dispatch(showPaymentsSectionAction()));
  tap();
  expect(onDetailsExpand).toHaveBeenCalledTimes(2);
  const getReportedPages = async () =>
    (await getSdkEvents()).filter(({ data }) => data.eventAction === 'Order Summary').map(({ name }) => name);
  await waitFor(async () => expect(await getReportedPages()).toEqual(['shippingPage', 'paymentPage']));
});

const setMembership = userSegmentsSuccess({ segmentData: ['MEMBERSHIP'] });
const FREE_SHIPPING = { charges: { shippingCharge: 0 }, deliveryMode: { code: 'x-segment-free-shipping' } };

test.each<[what: string, response: CartResponse, isShown: boolean, ...UnknownAction[]]>([
  ['shown to a member', FREE_SHIPPING, true, setMembership],
  ['hidden from other shoppers', FREE_SHIPPING, false],
  [
    'hidden if the member pays for shipping',
    { ...FREE_SHIPPING, charges: { shippingCharge: 49 } },
    false,
    setMembership,
  ],
  ['hidden if shipping is free for another reason', { charges: FREE_SHIPPING.charges }, false, setMembership],
])('the note about free shipping with a membership is %s', async (_what, response, isShown, ...actions) => {
  const { store } = await openRoute(EMPTY_ROUTE, {}, () => (
    <CheckoutPriceBreakup closeModal={jest.fn()} button={null} />
  ));
  act(() => [updateCart(response), ...actions].forEach(store.dispatch));
  expect(screen.queryAllByText('Free with LUMEX subscription')).toHaveLength(isShown ? 1 : 0);
});

test('the total of the basket is shown until the checkout has loaded its own cart', async () => {
  const { store } = await openRoute(EMPTY_ROUTE, {}, BottomSection);
  const total = screen.getByTestId('quick_checkout_bottom_section_price_details_price_value');
  expect(total).toHaveTextContent(/^$/);
  const basket = { code: 'a', totalPrice: { value: 1299 } };
  act(() => void store.dispatch(updateCartDetailsPostMergeCart(toFormattedCart(basket))));
  expect(total).toHaveTextContent('₹1299');
  act(() => void store.dispatch(updateCart({ ...basket, totalPrice: { value: 0 } })));
  expect(total).toHaveTextContent('₹0');
});

test('the price breakup shows the membership savings on tap, and links to the help page', async () => {
  const closeModal = jest.fn();
  const { store } = await openRoute(EMPTY_ROUTE, {}, () => (
    <>
      <Text>
        <PriceBreakupTitle />
      </Text>
      <CheckoutPriceBreakup closeModal={closeModal} button={null} />
    </>
  ));
  const response: CartResponse = {
    totalUnitCount: 1,
    totalPrice: { value: 1299.5 },
    membershipDiscounts: { value: 40 },
    membershipTotalSavings: 40,
    charges: { convenienceFee: 0, furnitureCharge: 499 },
  };
  act(() => void store.dispatch(updateCart(response)));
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
