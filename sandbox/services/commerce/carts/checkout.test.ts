import { startFrom } from '../../../scenarios';
import { createTestShopper } from '../testShopper';

test.each([
  ['560038', { city: 'BENGALURU', geosegment: 'SOUTH', state: { name: 'Karnataka', isocode: 'IN-KA' } }],
  ['194101', { errors: [{ message: 'pincode.conversion.exception' }] }],
  ['999999', { errors: [{ message: 'pincode.conversion.exception' }] }],
])('the checkout learns where %s is, if anybody delivers there', async (pincode, answer) => {
  startFrom('basket-products');
  expect(await createTestShopper('torvo').ask(`/cp/pincode/${pincode}?cartId=1`)).toMatchObject(answer);
});

test('a new address is the selected one from then on, and decides what the van costs', async () => {
  startFrom('basket-furniture');
  const { ask, ofCart } = createTestShopper('nesterra');
  const before = await ofCart('/shippingDetails?pincode=110001');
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
  const saved = await ask('/users/current/addresses', new URLSearchParams(form));
  expect(saved).toMatchObject({ town: 'Shimla', region: { name: 'Himachal Pradesh', isocode: 'IN-HP' } });
  const after = await ofCart('/shippingDetails?pincode=171001');
  expect(after.shippingAddress.map(({ isSelected }: { isSelected: boolean }) => isSelected)).toEqual([
    true,
    false,
    false,
  ]);
  expect(after.cart.totalPrice.value - before.cart.totalPrice.value).toBe(400);
  expect(await ofCart('')).toMatchObject({ totalPrice: after.cart.totalPrice });
  expect(await ask('/users/current/addresses', new URLSearchParams())).toHaveProperty('errors');
});

test('an order that is fetched travels free, and its store is remembered', async () => {
  startFrom('basket-near-free-delivery');
  const { ofCart } = createTestShopper('torvo');
  const { cart, clickCollectData } = await ofCart('/shippingDetails');
  expect(cart.charges.shippingCharge).toBe(49);
  await ofCart('/changeDeliveryMode?isClickCollect=true', {});
  const { name: storeCode } = clickCollectData.posList[3];
  const who = { customerName: 'Ravi', email: 'ravi@mail.test', mobileNumber: '9000000031' };
  const bill = await ofCart('/addClickCollect?&fields=FULL', { ...who, storeCode });
  expect(bill).toMatchObject({ codOptionAvailable: false, cart: { charges: { shippingCharge: 0 } } });
  expect(await ofCart('')).toMatchObject({ totalPrice: bill.cart.totalPrice });

  const again = await ofCart('/shippingDetails');
  expect(again.cart.totalPrice).toEqual(cart.totalPrice);
  expect(again.clickCollectData.posList[3].isDefault).toBe(true);
  expect(again.clickCollectCustomerData).toEqual({ ...who, mobileNumber: '+919000000031' });
});

test('the van comes on one of the days that it offers, unless somebody else books it first', async () => {
  startFrom('checkout-slot-gone');
  const { ofCart } = createTestShopper('pemmi');
  const { shippingAddress } = await ofCart('/shippingDetails');
  const offered = async (): Promise<string> => {
    const { deliverySlots } = await ofCart('/region/areas/slots?area=560038&region=IN-KA');
    return deliverySlots[0].deliverySlots[0].date;
  };
  const book = (date: Date) => {
    const day = `${date.getDate()}-${date.getMonth() + 1}-${date.getFullYear()}`;
    return ofCart('/billingDetails', { id: shippingAddress[0].id, slots: [{ date: day }] });
  };
  const first = await offered();
  expect(await book(new Date(first))).toMatchObject({
    cartValidationResponse: { globalErrors: [{ statusCode: 'zelvo.slot.notavailable.error.message' }] },
  });
  const next = await offered();
  expect(next).not.toBe(first);
  expect(await book(new Date(next))).not.toHaveProperty('cartValidationResponse');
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
])('%s: the basket is fine until the checkout opens', async (scenario, answer) => {
  startFrom(scenario);
  const { ofCart } = createTestShopper('nesterra');
  expect(await ofCart('')).not.toHaveProperty('cartValidationResponse');
  expect(await ofCart('/shippingDetails')).toMatchObject(answer);
});
