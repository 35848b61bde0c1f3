import type { AddToBasketAnswer } from '@/features/basket/state/addToBasket';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import { sandbox } from '../../../app';
import { change } from '../../../business/basket';
import { findProduct } from '../../../catalogue';
import { issueTokens } from '../../../tokens';
import { makeCart, resetWorld, world } from '../../../world';

const HOST = '/www.nesterra.example';
const CARTS = `${HOST}/kelvarashopscommercews/v2/nesterrain/en/users/current/carts`;

async function ask<Answer>(path: string, method = 'GET', body?: object) {
  const { access_token } = issueTokens(world.shoppers[0]);
  const answer = await sandbox.request(`${CARTS}${path}`, {
    method,
    headers: { access_token },
    body: body && JSON.stringify(body),
  });
  return (await answer.json()) as Answer;
}
const sizeOf = (colour: string) => findProduct(colour)?.sizes.at(-1)?.code ?? '';

beforeEach(() => resetWorld());

test('a basket comes to the same sum in its lines, its total and on the web shop’s pages', async () => {
  const { code } = await ask<CartAnswer>('', 'POST');
  // Reduced, cheaper for members, two for less, brought by van, and a gift card.
  for (const colour of ['390071', '390121', '390221', '390221', '390091', '390061']) {
    const size = sizeOf(colour);
    const answer = await ask<AddToBasketAnswer>(`/${code}/entries?id=${size}&code=${size}&qty=1`, 'POST');
    expect(answer.statusCode).toBe('success');
  }
  const cart = await ask<CartAnswer>(`/${code}`);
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
  const { code } = await ask<CartAnswer>('', 'POST');
  const size = sizeOf(colour) || colour;
  const answer = await ask(`/${code}/entries?id=${size}&code=${size}&qty=${quantity}`, 'POST');
  expect(answer).toMatchObject({ errors: [{ type }] });
  expect(await ask(`/${code}`)).toMatchObject({ totalUnitCount: 0, entries: [] });
});

test('a guest’s basket moves into the shopper’s own; gift cards for two people stay two', async () => {
  const { code } = await ask<CartAnswer>('', 'POST');
  const giftCard = (receiverName: string) =>
    ask(`/${code}/giftcard/entries?code=390061&qty=1`, 'POST', {
      receiverName,
      receiverEmail: 'a@mail.test',
    });
  await giftCard('Anu');
  await giftCard('Ben');
  await ask(`/${code}/entries?code=390051&qty=1`, 'POST');
  const guests = makeCart('nesterra');
  change(guests, '390051', 2);
  const merged = await ask<CartAnswer>(`?toMergeCartGuid=${guests.guid}`, 'POST');
  expect(merged.entries?.map(({ quantity, receiverName }) => [quantity, receiverName])).toEqual([
    [1, 'Anu'],
    [1, 'Ben'],
    [3, undefined],
  ]);
});
