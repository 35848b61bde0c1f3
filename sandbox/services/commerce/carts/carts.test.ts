import type { AddToBasketAnswer } from '@/features/basket/state/addToBasket';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import type { FavouriteRailEntry } from '@/features/basket/state/favourites';
import { sandbox } from '../../../app';
import { change, sumsOf } from '../../../business/basket';
import { placeOrder } from '../../../business/orders';
import { findProduct } from '../../../catalogue';
import { issueTokens } from '../../../tokens';
import { makeCart, resetWorld, world } from '../../../world';

const HOST = '/www.nesterra.example';
const CARTS = `${HOST}/kelvarashopscommercews/v2/nesterrain/en/users/current/carts`;

/** A form goes as the app sends it, anything else as JSON. */
async function request<Answer>(path: string, method = 'GET', body?: object) {
  const { access_token } = issueTokens(world.shoppers[0]);
  const answer = await sandbox.request(path.startsWith(HOST) ? path : `${CARTS}${path}`, {
    method,
    headers: { access_token },
    body: body && (body instanceof URLSearchParams ? body.toString() : JSON.stringify(body)),
  });
  const text = await answer.text();
  return (text ? JSON.parse(text) : answer.status) as Answer;
}
const getLastSizeCode = (colour: string) => findProduct(colour)?.sizes.at(-1)?.code ?? '';

beforeEach(() => resetWorld());

test('a basket comes to the same sum in its lines, its total and on the web shop’s pages', async () => {
  const { code } = await request<CartAnswer>('', 'POST');
  // Reduced, cheaper for members, two for less, brought by van, and a gift card.
  for (const colour of ['390071', '390121', '390221', '390221', '390091', '390061']) {
    const size = getLastSizeCode(colour);
    const answer = await request<AddToBasketAnswer>(`/${code}/entries?id=${size}&code=${size}&qty=1`, 'POST');
    expect(answer.statusCode).toBe('success');
  }
  const cart = await request<CartAnswer>(`/${code}`);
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

  const { access_token: at } = issueTokens(world.shoppers[0]);
  const page = await sandbox.request(`${HOST}/in/en/cart`, { headers: { at } });
  expect(await page.text()).toContain(
    `Total</dt><dd class="total">₹${totalPrice?.value?.toLocaleString('en-IN')}`,
  );
});

test.each([
  ['more than one order may hold', '390041', 3, 'CommerceCartModificationError'],
  ['what somebody else has just taken', '390211', 1, 'InsufficientStockError'],
  ['what nobody sells', '399991', 1, 'UnknownIdentifierError'],
])('%s is refused, and the basket stays as it was', async (_, colour, quantity, type) => {
  const { code } = await request<CartAnswer>('', 'POST');
  const size = getLastSizeCode(colour) || colour;
  const answer = await request(`/${code}/entries?id=${size}&code=${size}&qty=${quantity}`, 'POST');
  expect(answer).toMatchObject({ errors: [{ type }] });
  expect(await request(`/${code}`)).toMatchObject({ totalUnitCount: 0, entries: [] });
});

test('a guest’s basket moves into the shopper’s own; gift cards for two people stay two', async () => {
  const { code } = await request<CartAnswer>('', 'POST');
  const giftCard = (receiverName: string) =>
    request(`/${code}/giftcard/entries?code=390061&qty=1`, 'POST', {
      receiverName,
      receiverEmail: 'a@mail.test',
    });
  await giftCard('Anu');
  await giftCard('Ben');
  await request(`/${code}/entries?code=390051&qty=1`, 'POST');
  const guests = makeCart('nesterra');
  change(guests, '390051', 2);
  const merged = await request<CartAnswer>(`?toMergeCartGuid=${guests.guid}`, 'POST');
  expect(merged.entries?.map(({ quantity, receiverName }) => [quantity, receiverName])).toEqual([
    [1, 'Anu'],
    [1, 'Ben'],
    [3, undefined],
  ]);
});

describe('entries go by their place', () => {
  const [vase, jar, towel] = ['390051', '390211', '390141'].map(getLastSizeCode) as [string, string, string];
  let path = '';
  beforeEach(() => {
    const cart = makeCart('nesterra', world.shoppers[0]);
    cart.entries = [vase, jar, towel].map((code) => ({ code, quantity: 2 }));
    path = `/${cart.code}/entries`;
  });
  const left = () => world.carts[0]?.entries.map(({ code, quantity }) => [code, quantity]);
  const form = (code: string, qty: string) => new URLSearchParams({ code, qty });

  test('which changes when one before them is removed', async () => {
    expect(await request(`${path}/0`, 'DELETE')).toBe(200);
    expect(await request(`${path}/1`, 'PATCH', form(towel, '3'))).toBe(200);
    expect(left()).toEqual([
      [jar, 2],
      [towel, 3],
    ]);
    expect(await request(`${path}/0/moveToWishlist?productCode=390211`, 'DELETE')).toBe(200);
    expect(left()).toEqual([[towel, 3]]);
    const rail = await request<{ wishlistEntries: FavouriteRailEntry[] }>(
      `${HOST}/kelvarashopscommercews/v2/nesterrain/en/customer/wishlist/current/api`,
    );
    expect(rail.wishlistEntries[0]?.productData?.code).toBe('390211');
  });

  test.each([
    ['a place that is empty', 'DELETE', '/3', undefined, 'CartEntryError'],
    ['no place', 'DELETE', '/null', undefined, 'CartEntryError'],
    ['another product than stands there', 'PATCH', '/0', form(towel, '1'), 'UnknownIdentifierError'],
    ['more than one order may hold', 'PATCH', '/0', form(vase, '6'), 'CommerceCartModificationError'],
    ['more of what is sold out', 'PATCH', '/1', form(jar, '3'), 'InsufficientStockError'],
    ['no number', 'PATCH', '/0', form(vase, '-1'), 'ValidationError'],
    [
      'a favourite that stands elsewhere',
      'DELETE',
      '/0/moveToWishlist?productCode=390141',
      undefined,
      'UnknownIdentifierError',
    ],
  ])('%s is refused', async (_, method, place, body, type) => {
    const before = left();
    expect(await request(`${path}${place}`, method, body)).toMatchObject({ errors: [{ type }] });
    expect(left()).toEqual(before);
  });
});

test('each voucher that does not fit is refused in its own words', async () => {
  const [member] = world.shoppers;
  let cart = makeCart('nesterra', member);
  const apply = async (voucherId: string) => {
    const answer = await request<{ errors?: { message: string }[]; appliedVoucherCodes?: string[] }>(
      `/${cart.code}/vouchers`,
      'POST',
      new URLSearchParams({ voucherId }),
    );
    return answer.errors?.[0]?.message ?? answer.appliedVoucherCodes;
  };
  expect(await apply('TREAT200')).toBe('voucher.cannot.be.redeemed');
  change(cart, getLastSizeCode('390131'), 1);
  expect(await apply('NONE')).toBe('voucher.not.found');
  expect(await apply('MONSOON100')).toBe('voucher.cannot.be.redeemed');
  expect(await apply('treat200')).toEqual(['TREAT200']);
  expect(await apply('TREAT200')).toBe('voucher.already.applied');
  expect(await apply('TODAY100')).toBe('voucher.apply.limit.exceeded');
  expect(await apply('SORRY249')).toEqual(['TREAT200', 'SORRY249']);
  expect(await apply('SORRY50')).toBe('voucher.apply.limit.concept.exceeded');

  const { total } = sumsOf(cart.entries, member);
  expect(await request(`/${cart.code}`)).toMatchObject({ totalPrice: { value: total - 449.35 } });
  await request(
    `/${cart.code}/vouchers/TREAT200`,
    'DELETE',
    new URLSearchParams({ voucherCode: 'TREAT200' }),
  );
  expect(await request(`/${cart.code}`)).toMatchObject({ totalPrice: { value: total - 249.35 } });

  if (member) placeOrder(cart, member);
  cart = makeCart('nesterra', member);
  change(cart, getLastSizeCode('390131'), 1);
  expect(await apply('SORRY249')).toBe('voucher.apply.limit.exceeded');
  if (member) member.memberOf = [];
  expect(await apply('MEMBERS150')).toBe('Only Quintra members can use this voucher');
});

test('the home page promises the day that the basket does, and none before the place is known', async () => {
  const cart = makeCart('nesterra', world.shoppers[0]);
  change(cart, getLastSizeCode('390131'), 1);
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
