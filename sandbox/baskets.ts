/** A basket for each thing that one can show, the same in every shop. `/sandbox` lists them. */
import type { ConceptKey } from '@/config/settings';
import { linesOf } from './business/basket';
import { applyGiftCard } from './business/giftCards';
import { ON_DELIVERY } from './business/payment';
import { applyVoucher } from './business/vouchers';
import { catalogue, coloursOf, findProduct, onePerStyle } from './catalogue';
import type { Product } from './catalogue/products';
import { samples } from './catalogue/samples';
import { GIFT_CARD_PIN } from './giftCards';
import type { Entry } from './shoppers';
import { type Cart, world } from './world';

export interface BasketScenario {
  description: string;
  createEntries: (concept: ConceptKey) => (Entry | undefined)[];
  /** What else is true of it. */
  setUp?: (cart: Cart) => void;
}

const createEntry = (
  product?: Product,
  quantity = 1,
  size = product?.sizes.find(({ stock }) => stock >= quantity),
) => size && { code: size.code, quantity };

/** A colour of a sample, in every size that is asked for. Not every shop has each sample. */
export function sample(concept: ConceptKey, shows: string, colour = 0) {
  const code = samples.find((one) => one.shows === shows)?.codes[concept];
  const product = code && findProduct(code);
  return product ? coloursOf(product)[colour] : undefined;
}

export const createProductEntries = (concept: ConceptKey) => [
  createEntry(sample(concept, 'An offer that ends at midnight'), 3),
  createEntry(sample(concept, 'Instalments')),
];
export const createGiftCardEntries = (concept: ConceptKey) => {
  const card = createEntry(sample(concept, 'A gift card and its amounts', 1));
  const receiver = { name: 'Anu', email: 'anu@mail.test', mobile: '+919000000021', message: 'For you' };
  return [card && { ...card, receiver }];
};
export const createFurnitureEntries = (concept: ConceptKey) => [
  createEntry(sample(concept, 'Brought by the shop itself, and to be seen in stores nearby')),
  createEntry(sample(concept, 'Furniture made to order')),
  createEntry(sample(concept, 'No sizes')),
];
const applyVouchers =
  (...codes: string[]) =>
  (cart: Cart) => {
    for (const code of codes) applyVoucher(cart, code, linesOf(cart.entries, cart.owner));
  };

const COMBO_SAMPLE = 'The second of two at half the price';

export const basketScenarios: Readonly<Record<string, BasketScenario>> = {
  'basket-products': {
    description: 'Products: reduced, cheaper for members, with a very long name, without sizes',
    createEntries: (concept) => [
      createEntry(sample(concept, 'Many colours'), 2),
      createEntry(sample(concept, 'A better price for members')),
      createEntry(sample(concept, 'A very long name')),
      createEntry(sample(concept, 'No sizes')),
    ],
  },
  'basket-combo': {
    description: 'A combo, and one more of its products in the same entry',
    createEntries: (concept) => [
      createEntry(sample(concept, COMBO_SAMPLE)),
      createEntry(sample(concept, 'Many colours')),
      createEntry(sample(concept, COMBO_SAMPLE, 1), 2),
    ],
  },
  'basket-gift-card': { description: 'A gift card', createEntries: createGiftCardEntries },
  'basket-sold-out': {
    description: 'What can’t be bought: sold out, too few left, more than one order may hold',
    createEntries: (concept) => {
      const soldOut = sample(concept, 'Sizes sold out: some in the first colour, all in the second', 1);
      const last = sample(concept, 'One left of each size');
      return [
        createEntry(soldOut, 1, soldOut?.sizes[0]),
        createEntry(last, 2, last?.sizes[0]),
        createEntry(sample(concept, 'At most two in one order'), 3),
        createEntry(sample(concept, 'One left of each size', 1)),
      ];
    },
  },
  'basket-coupons': { description: 'Promo codes to choose from', createEntries: createProductEntries },
  'basket-vouchers': {
    description: 'A promo code and a refund',
    createEntries: createProductEntries,
    setUp: applyVouchers('FULLPRICE10', 'SORRY249'),
  },
  'basket-member-voucher': {
    description: 'A voucher for members',
    createEntries: createProductEntries,
    setUp: applyVouchers('MEMBERS150'),
  },
  'basket-credit': {
    description: 'Credit that the order will earn',
    createEntries: createProductEntries,
    setUp: applyVouchers('NEXTTIME150'),
  },
  'basket-old-voucher': {
    description: 'A voucher that is over',
    createEntries: createProductEntries,
    setUp: (cart) => {
      cart.vouchers = ['MONSOON100'];
    },
  },
  'basket-near-free-delivery': {
    description: 'Free delivery nearly reached; nobody is a member',
    createEntries: (concept) => [
      createEntry(catalogue[concept].products.find(({ wasPrice, price }) => price > 700 && wasPrice < 999)),
    ],
    setUp: ({ owner }) => {
      if (owner) owner.memberOf = [];
    },
  },
  'basket-reward-points': {
    description: 'Paid in part with points, credit and a gift card, the rest on delivery',
    createEntries: createProductEntries,
    setUp: (cart) => {
      if (!cart.owner?.credit) return;
      cart.paidWith = { points: 120, credit: 99.5 };
      applyGiftCard(cart, '6003510000004821', GIFT_CARD_PIN);
      cart.payMode = ON_DELIVERY;
    },
  },
  'basket-furniture': {
    description: 'What the shop brings itself, beside a parcel (Nesterra and Pemmi)',
    createEntries: createFurnitureEntries,
  },
  'basket-thirty-rows': {
    description: 'Thirty rows',
    createEntries: (concept) =>
      onePerStyle(catalogue[concept].products)
        .slice(0, 30)
        .map((product) => createEntry(product)),
  },
  'basket-left': {
    description: 'Products; the home page reminds of them after five seconds',
    createEntries: createProductEntries,
    setUp: () => {
      world.remindsOfBasket = true;
    },
  },
  'basket-empty': { description: 'Nothing', createEntries: () => [] },
};

export function fillCart(cart: Cart, { createEntries: rows, setUp: facts }: BasketScenario) {
  cart.entries = rows(cart.concept).flatMap((entry) => entry ?? []);
  facts?.(cart);
}
