import type { AddToBasketResponse } from '@/features/basket/state/addToBasket';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import type { FavouriteRailEntry } from '@/features/basket/state/favourites';
import { sandbox } from '../../../app';
import { calculateTotals, changeQuantityBy } from '../../../business/basket';
import { placeOrder } from '../../../business/orders';
import { findProduct } from '../../../catalogue';
import { addCart, resetSandboxData, sandboxData } from '../../../sandboxData';
import { issueTokens } from '../../../tokens';

const HOST = '/www.nesterra.example';
const CARTS = `${HOST}/kelvarashopscommercews/v2/nesterrain/en/users/current/carts`;

/** Sends a request as the first shopper: `URLSearchParams` as a form, other objects as JSON. */
async function request<Body>(path: string, method = 'GET', body?: object) {
  const { access_token } = issueTokens(sandboxData.shoppers[0]);
  const response = await sandbox.request(path.startsWith(HOST) ? path : `${CARTS}${path}`, {
    method,
    headers: { access_token },
    body: body && (body instanceof URLSearchParams ? body.toString() : JSON.stringify(body)),
  });
  const text = await response.text();
  return (text ? JSON.parse(text) : response.status) as Body;
}
/** Returns the code of a product's last size, which is what the cart holds. */
const getLastSizeCode = (productCode: string) => findProduct(productCode)?.sizes.at(-1)?.code ?? '';

beforeEach(() => resetSandboxData());

test('the cart’s total is the sum of its entries and charges, and the web shop shows it too', async () => {
  const { code } = await request<CartResponse>('', 'POST');
  // A discounted product, one with a lower price for members, a pair with the second piece at half price, furniture,
  // and a gift card.
  for (const productCode of ['390071', '390121', '390221', '390221', '390091', '390061']) {
    const size = getLastSizeCode(productCode);
    const response = await request<AddToBasketResponse>(
      `/${code}/entries?id=${size}&code=${size}&qty=1`,
      'POST',
    );
    expect(response.statusCode).toBe('success');
  }
  const cart = await request<CartResponse>(`/${code}`);
  const { entries = [], totalPrice, promotionalDiscounts, membershipTotalSavings = 0, charges } = cart;
  const sum = (of: (entry: (typeof entries)[number]) => number) =>
    entries.reduce((total, entry) => total + of(entry), 0);
  const mrp = sum(({ basePrice, promotionApplied, quantity = 0 }) => {
    return (basePrice?.value ?? 0) * (promotionApplied ? 1 : quantity);
  });
  const { totalCharge = 0 } = charges ?? {};
  expect(membershipTotalSavings).toBeGreaterThan(0);
  expect(totalPrice?.value).toBe(sum((entry) => entry.totalPrice?.value ?? 0) + totalCharge);
  expect(totalPrice?.value).toBe(
    mrp - (promotionalDiscounts?.value ?? 0) - membershipTotalSavings + totalCharge,
  );

  const { access_token: at } = issueTokens(sandboxData.shoppers[0]);
  const page = await sandbox.request(`${HOST}/in/en/cart`, { headers: { at } });
  expect(await page.text()).toContain(
    `Total</dt><dd class="total">₹${totalPrice?.value?.toLocaleString('en-IN')}`,
  );
});

test.each([
  ['adding more pieces than an order can have', '390041', 3, 'CommerceCartModificationError'],
  ['adding a product that has just sold out', '390211', 1, 'InsufficientStockError'],
  ['adding an unknown product', '399991', 1, 'UnknownIdentifierError'],
])('%s fails and leaves the cart unchanged', async (_, productCode, quantity, type) => {
  const { code } = await request<CartResponse>('', 'POST');
  const size = getLastSizeCode(productCode) || productCode;
  const response = await request(`/${code}/entries?id=${size}&code=${size}&qty=${quantity}`, 'POST');
  expect(response).toMatchObject({ errors: [{ type }] });
  expect(await request(`/${code}`)).toMatchObject({ totalUnitCount: 0, entries: [] });
});

test('merging carts adds up the quantities of a product, but keeps gift cards separate', async () => {
  const { code } = await request<CartResponse>('', 'POST');
  const giftCard = (receiverName: string) =>
    request(`/${code}/giftcard/entries?code=390061&qty=1`, 'POST', {
      receiverName,
      receiverEmail: 'a@mail.test',
    });
  await giftCard('Anu');
  await giftCard('Ben');
  await request(`/${code}/entries?code=390051&qty=1`, 'POST');
  const guestCart = addCart('nesterra');
  changeQuantityBy(guestCart, '390051', 2);
  const merged = await request<CartResponse>(`?toMergeCartGuid=${guestCart.guid}`, 'POST');
  expect(merged.entries?.map(({ quantity, receiverName }) => [quantity, receiverName])).toEqual([
    [1, 'Anu'],
    [1, 'Ben'],
    [3, undefined],
  ]);
});

describe('requests for an entry of the cart', () => {
  const [vase, jar, towel] = ['390051', '390211', '390141'].map(getLastSizeCode) as [string, string, string];
  let path = '';
  beforeEach(() => {
    const cart = addCart('nesterra', sandboxData.shoppers[0]);
    cart.entries = [vase, jar, towel].map((code) => ({ code, quantity: 2 }));
    path = `/${cart.code}/entries`;
  });
  const getEntries = () => sandboxData.carts[0]?.entries.map(({ code, quantity }) => [code, quantity]);
  const form = (code: string, qty: string) => new URLSearchParams({ code, qty });

  test('removing an entry lowers the index of the entries after it', async () => {
    expect(await request(`${path}/0`, 'DELETE')).toBe(200);
    expect(await request(`${path}/1`, 'PATCH', form(towel, '3'))).toBe(200);
    expect(getEntries()).toEqual([
      [jar, 2],
      [towel, 3],
    ]);
    expect(await request(`${path}/0/moveToWishlist?productCode=390211`, 'DELETE')).toBe(200);
    expect(getEntries()).toEqual([[towel, 3]]);
    const rail = await request<{ wishlistEntries: FavouriteRailEntry[] }>(
      `${HOST}/kelvarashopscommercews/v2/nesterrain/en/customer/wishlist/current/api`,
    );
    expect(rail.wishlistEntries[0]?.productData?.code).toBe('390211');
  });

  test.each([
    ['removing an entry that doesn’t exist', 'DELETE', '/3', undefined, 'CartEntryError'],
    ['removing an entry without a valid index', 'DELETE', '/null', undefined, 'CartEntryError'],
    [
      'a new quantity with the code of another entry',
      'PATCH',
      '/0',
      form(towel, '1'),
      'UnknownIdentifierError',
    ],
    [
      'a quantity above the limit for one order',
      'PATCH',
      '/0',
      form(vase, '6'),
      'CommerceCartModificationError',
    ],
    [
      'a higher quantity of a product that has sold out',
      'PATCH',
      '/1',
      form(jar, '3'),
      'InsufficientStockError',
    ],
    ['a negative quantity', 'PATCH', '/0', form(vase, '-1'), 'ValidationError'],
    [
      'moving an entry to the favourites with the code of another product',
      'DELETE',
      '/0/moveToWishlist?productCode=390141',
      undefined,
      'UnknownIdentifierError',
    ],
  ])('%s is refused, and the cart stays the same', async (_, method, entryPath, body, type) => {
    const before = getEntries();
    expect(await request(`${path}${entryPath}`, method, body)).toMatchObject({ errors: [{ type }] });
    expect(getEntries()).toEqual(before);
  });
});

test('each reason why a voucher can’t be used has its own error message', async () => {
  const [member] = sandboxData.shoppers;
  let cart = addCart('nesterra', member);
  const apply = async (voucherId: string) => {
    const response = await request<{ errors?: { message: string }[]; appliedVoucherCodes?: string[] }>(
      `/${cart.code}/vouchers`,
      'POST',
      new URLSearchParams({ voucherId }),
    );
    return response.errors?.[0]?.message ?? response.appliedVoucherCodes;
  };
  expect(await apply('TREAT200')).toBe('voucher.cannot.be.redeemed');
  changeQuantityBy(cart, getLastSizeCode('390131'), 1);
  expect(await apply('NONE')).toBe('voucher.not.found');
  expect(await apply('MONSOON100')).toBe('voucher.cannot.be.redeemed');
  expect(await apply('treat200')).toEqual(['TREAT200']);
  expect(await apply('TREAT200')).toBe('voucher.already.applied');
  expect(await apply('TODAY100')).toBe('voucher.apply.limit.exceeded');
  expect(await apply('SORRY249')).toEqual(['TREAT200', 'SORRY249']);
  expect(await apply('SORRY50')).toBe('voucher.apply.limit.concept.exceeded');

  const { total } = calculateTotals(cart.entries, member);
  expect(await request(`/${cart.code}`)).toMatchObject({ totalPrice: { value: total - 449.35 } });
  await request(
    `/${cart.code}/vouchers/TREAT200`,
    'DELETE',
    new URLSearchParams({ voucherCode: 'TREAT200' }),
  );
  expect(await request(`/${cart.code}`)).toMatchObject({ totalPrice: { value: total - 249.35 } });

  if (member) placeOrder(cart, member);
  cart = addCart('nesterra', member);
  changeQuantityBy(cart, getLastSizeCode('390131'), 1);
  expect(await apply('SORRY249')).toBe('voucher.apply.limit.exceeded');
  if (member) member.memberOf = [];
  expect(await apply('MEMBERS150')).toBe('Only Quintra members can use this voucher');
});

test('the home page’s basket shows a delivery estimate only if the pincode is known', async () => {
  const cart = addCart('nesterra', sandboxData.shoppers[0]);
  changeQuantityBy(cart, getLastSizeCode('390131'), 1);
  const summary = () => request(`${CARTS.replace('v2', 'v3').replace('carts', 'uberHome')}/uberHomeCart`);
  expect(await summary()).not.toHaveProperty('deliveryEstimate');
  for (const [pincode, deliveryEstimate] of [
    ['560001', '2'],
    ['302001', '5'],
  ]) {
    cart.pincode = pincode;
    expect(await summary()).toMatchObject({ totalUnitCount: 1, deliveryEstimate });
  }
});
