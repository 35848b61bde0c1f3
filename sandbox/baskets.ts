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

export interface Basket {
  shows: string;
  rows: (concept: ConceptKey) => (Entry | undefined)[];
  /** What else is true of it. */
  facts?: (cart: Cart) => void;
}

const row = (product?: Product, quantity = 1, size = product?.sizes.find(({ stock }) => stock >= quantity)) =>
  size && { code: size.code, quantity };

/** A colour of a sample, in every size that is asked for. Not every shop has each sample. */
export function sample(concept: ConceptKey, shows: string, colour = 0) {
  const code = samples.find((one) => one.shows === shows)?.codes[concept];
  const product = code && findProduct(code);
  return product ? coloursOf(product)[colour] : undefined;
}

export const products = (concept: ConceptKey) => [
  row(sample(concept, 'An offer that ends at midnight'), 3),
  row(sample(concept, 'Instalments')),
];
export const giftCard = (concept: ConceptKey) => {
  const card = row(sample(concept, 'A gift card and its amounts', 1));
  const receiver = { name: 'Anu', email: 'anu@mail.test', mobile: '+919000000021', message: 'For you' };
  return [card && { ...card, receiver }];
};
export const furniture = (concept: ConceptKey) => [
  row(sample(concept, 'Brought by the shop itself, and to be seen in stores nearby')),
  row(sample(concept, 'Furniture made to order')),
  row(sample(concept, 'No sizes')),
];
const withVouchers =
  (...codes: string[]) =>
  (cart: Cart) => {
    for (const code of codes) applyVoucher(cart, code, linesOf(cart.entries, cart.owner));
  };

const COMBO = 'The second of two at half the price';

export const baskets: Readonly<Record<string, Basket>> = {
  'basket-products': {
    shows: 'Products: reduced, cheaper for members, with a very long name, without sizes',
    rows: (concept) => [
      row(sample(concept, 'Many colours'), 2),
      row(sample(concept, 'A better price for members')),
      row(sample(concept, 'A very long name')),
      row(sample(concept, 'No sizes')),
    ],
  },
  'basket-combo': {
    shows: 'A combo, and one more of its products in the same entry',
    rows: (concept) => [
      row(sample(concept, COMBO)),
      row(sample(concept, 'Many colours')),
      row(sample(concept, COMBO, 1), 2),
    ],
  },
  'basket-gift-card': { shows: 'A gift card', rows: giftCard },
  'basket-sold-out': {
    shows: 'What can’t be bought: sold out, too few left, more than one order may hold',
    rows: (concept) => {
      const soldOut = sample(concept, 'Sizes sold out: some in the first colour, all in the second', 1);
      const last = sample(concept, 'One left of each size');
      return [
        row(soldOut, 1, soldOut?.sizes[0]),
        row(last, 2, last?.sizes[0]),
        row(sample(concept, 'At most two in one order'), 3),
        row(sample(concept, 'One left of each size', 1)),
      ];
    },
  },
  'basket-coupons': { shows: 'Promo codes to choose from', rows: products },
  'basket-vouchers': {
    shows: 'A promo code and a refund',
    rows: products,
    facts: withVouchers('FULLPRICE10', 'SORRY249'),
  },
  'basket-member-voucher': {
    shows: 'A voucher for members',
    rows: products,
    facts: withVouchers('MEMBERS150'),
  },
  'basket-credit': {
    shows: 'Credit that the order will earn',
    rows: products,
    facts: withVouchers('NEXTTIME150'),
  },
  'basket-old-voucher': {
    shows: 'A voucher that is over',
    rows: products,
    facts: (cart) => {
      cart.vouchers = ['MONSOON100'];
    },
  },
  'basket-near-free-delivery': {
    shows: 'Free delivery nearly reached; nobody is a member',
    rows: (concept) => [
      row(catalogue[concept].products.find(({ wasPrice, price }) => price > 700 && wasPrice < 999)),
    ],
    facts: ({ owner }) => {
      if (owner) owner.memberOf = [];
    },
  },
  'basket-reward-points': {
    shows: 'Paid in part with points, credit and a gift card, the rest on delivery',
    rows: products,
    facts: (cart) => {
      if (!cart.owner?.credit) return;
      cart.paidWith = { points: 120, credit: 99.5 };
      applyGiftCard(cart, '6003510000004821', GIFT_CARD_PIN);
      cart.payMode = ON_DELIVERY;
    },
  },
  'basket-furniture': {
    shows: 'What the shop brings itself, beside a parcel (Nesterra and Pemmi)',
    rows: furniture,
  },
  'basket-thirty-rows': {
    shows: 'Thirty rows',
    rows: (concept) =>
      onePerStyle(catalogue[concept].products)
        .slice(0, 30)
        .map((product) => row(product)),
  },
  'basket-left': {
    shows: 'Products; the home page reminds of them after five seconds',
    rows: products,
    facts: () => {
      world.remindsOfBasket = true;
    },
  },
  'basket-empty': { shows: 'Nothing', rows: () => [] },
};

export function fill(cart: Cart, { rows, facts }: Basket) {
  cart.entries = rows(cart.concept).flatMap((entry) => entry ?? []);
  facts?.(cart);
}
