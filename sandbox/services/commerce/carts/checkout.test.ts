import { startScenario } from '../../../scenarios';
import { createTestShopper } from '../testShopper';

test.each([
  [
    'the city and state of a pincode',
    '560038',
    { city: 'BENGALURU', geosegment: 'SOUTH', state: { name: 'Karnataka', isocode: 'IN-KA' } },
  ],
  [
    'an error for a pincode to which no shop delivers',
    '194101',
    { errors: [{ message: 'pincode.conversion.exception' }] },
  ],
  ['an error for an unknown pincode', '999999', { errors: [{ message: 'pincode.conversion.exception' }] }],
])('the checkout gets %s', async (_, pincode, response) => {
  startScenario('basket-products');
  expect(await createTestShopper('torvo').request(`/cp/pincode/${pincode}?cartId=1`)).toMatchObject(response);
});

test('a new address is selected at once, and changes the charge for furniture delivery', async () => {
  startScenario('basket-furniture');
  const { request, requestCart } = createTestShopper('nesterra');
  const before = await requestCart('/shippingDetails?pincode=110001');
  expect(before.shippingAddress[0]).toMatchObject({ postalCode: '560038', isSelected: true });
  const form = {
    ...{ firstName: 'Asha', cellphone: '+919876543210', line1: '4 Hill Road', line2: '', town: 'Shimla' },
    ...{
      postalCode: '171001',
      region: 'Himachal Pradesh',
      'region.isocode': 'IN-HP',
      defaultAddress: 'false',
    },
  };
  const saved = await request('/users/current/addresses', new URLSearchParams(form));
  expect(saved).toMatchObject({ town: 'Shimla', region: { name: 'Himachal Pradesh', isocode: 'IN-HP' } });
  const after = await requestCart('/shippingDetails?pincode=171001');
  expect(after.shippingAddress.map(({ isSelected }: { isSelected: boolean }) => isSelected)).toEqual([
    true,
    false,
    false,
  ]);
  expect(after.cart.totalPrice.value - before.cart.totalPrice.value).toBe(400);
  expect(await requestCart('')).toMatchObject({ totalPrice: after.cart.totalPrice });
  expect(await request('/users/current/addresses', new URLSearchParams())).toHaveProperty('errors');
});

test('collecting an order in a store is free, and the next checkout suggests the same store', async () => {
  startScenario('basket-near-free-delivery');
  const { requestCart } = createTestShopper('torvo');
  const { cart, clickCollectData } = await requestCart('/shippingDetails');
  expect(cart.charges.shippingCharge).toBe(49);
  await requestCart('/changeDeliveryMode?isClickCollect=true', {});
  const { name: storeCode } = clickCollectData.posList[3];
  const collector = { customerName: 'Ravi', email: 'ravi@mail.test', mobileNumber: '9000000031' };
  const bill = await requestCart('/addClickCollect?&fields=FULL', { ...collector, storeCode });
  expect(bill).toMatchObject({ codOptionAvailable: false, cart: { charges: { shippingCharge: 0 } } });
  expect(await requestCart('')).toMatchObject({ totalPrice: bill.cart.totalPrice });

  const again = await requestCart('/shippingDetails');
  expect(again.cart.totalPrice).toEqual(cart.totalPrice);
  expect(again.clickCollectData.posList[3].isDefault).toBe(true);
  expect(again.clickCollectCustomerData).toEqual({ ...collector, mobileNumber: '+919000000031' });
});

test('a delivery day can’t be chosen if the van has been booked up in the meantime', async () => {
  startScenario('checkout-slot-gone');
  const { requestCart } = createTestShopper('pemmi');
  const { shippingAddress } = await requestCart('/shippingDetails');
  const getFirstDay = async (): Promise<string> => {
    const { deliverySlots } = await requestCart('/region/areas/slots?area=560038&region=IN-KA');
    return deliverySlots[0].deliverySlots[0].date;
  };
  const book = (date: Date) => {
    const day = `${date.getDate()}-${date.getMonth() + 1}-${date.getFullYear()}`;
    return requestCart('/billingDetails', { id: shippingAddress[0].id, slots: [{ date: day }] });
  };
  const bookedDay = await getFirstDay();
  expect(await book(new Date(bookedDay))).toMatchObject({
    cartValidationResponse: { globalErrors: [{ statusCode: 'zelvo.slot.notavailable.error.message' }] },
  });
  const freeDay = await getFirstDay();
  expect(freeDay).not.toBe(bookedDay);
  expect(await book(new Date(freeDay))).not.toHaveProperty('cartValidationResponse');
});

const createCartError = (statusCode: string) => ({
  cartValidationResponse: { globalErrors: [{ statusCode }] },
});

test.each([
  [
    'checkout-sold-out',
    {
      cartValidationResponse: {
        cartEntryErrors: [{ value: { statusCode: 'product.outofstock.error.msg' } }],
      },
    },
  ],
  ['checkout-emptied', createCartError('cart.entries.missing')],
  ['checkout-ordered', { errors: [{ message: 'Cart not found.' }] }],
  ['checkout-no-slot', createCartError('zelvo.slot.notavailable.error.message')],
  ['checkout-unserved', { pincodeSerivceability: { pincode: '194101', serviceable: false } }],
])('scenario "%s": the basket has no errors, but the checkout has one', async (scenario, response) => {
  startScenario(scenario);
  const { requestCart } = createTestShopper('nesterra');
  expect(await requestCart('')).not.toHaveProperty('cartValidationResponse');
  expect(await requestCart('/shippingDetails')).toMatchObject(response);
});
