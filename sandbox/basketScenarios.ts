/** Scenarios for the basket page. Each exists in all shops, and the page `/sandbox` lists them. */
import type { ConceptKey } from '@/config/settings';
import { createLines } from './business/basket';
import { applyGiftCard } from './business/giftCards';
import { PAY_ON_DELIVERY } from './business/payment';
import { applyVoucher } from './business/vouchers';
import { catalogue, findProduct, getColourVariants, keepOnePerStyle } from './catalogue';
import type { Product, Size } from './catalogue/products';
import { samples } from './catalogue/samples';
import { GIFT_CARD_PIN } from './giftCards';
import { type Cart, sandboxData } from './sandboxData';
import type { Entry } from './shoppers';

export interface BasketScenario {
  description: string;
  /** Returns the cart's entries. An entry is undefined if the shop doesn't sell its product. */
  createEntries: (concept: ConceptKey) => (Entry | undefined)[];
  /** Called after the cart is filled. Can change the cart, its shopper, or other data of the sandbox. */
  setUp?: (cart: Cart) => void;
}

/** Creates a cart entry for a product. Without a given size, chooses the first that has enough pieces in stock. */
function createEntry(product?: Product, quantity = 1, chosenSize?: Size) {
  const size = chosenSize ?? product?.sizes.find(({ stock }) => stock >= quantity);
  return size && { code: size.code, quantity };
}

/** Returns a sample product in one of its colours, or undefined if the shop doesn't have this sample. */
export function findSampleProduct(concept: ConceptKey, label: string, colourIndex = 0) {
  const code = samples.find((sample) => sample.label === label)?.codes[concept];
  const product = code && findProduct(code);
  return product ? getColourVariants(product)[colourIndex] : undefined;
}

/** Creates entries of ordinary products, which are delivered as parcels. */
export const createParcelEntries = (concept: ConceptKey) => [
  createEntry(findSampleProduct(concept, 'An offer that ends at midnight'), 3),
  createEntry(findSampleProduct(concept, 'Instalments')),
];
export const createGiftCardEntries = (concept: ConceptKey) => {
  const entry = createEntry(findSampleProduct(concept, 'A gift card with several amounts', 1));
  const receiver = { name: 'Anu', email: 'anu@mail.test', mobile: '+919000000021', message: 'For you' };
  return [entry && { ...entry, receiver }];
};
/** Creates entries of products that the shop's own van delivers, and one parcel. */
export const createFurnitureEntries = (concept: ConceptKey) => [
  createEntry(findSampleProduct(concept, 'Delivered by the shop’s own van, and on display in stores nearby')),
  createEntry(findSampleProduct(concept, 'Furniture made to order')),
  createEntry(findSampleProduct(concept, 'No sizes')),
];

function applyVouchers(cart: Cart, codes: readonly string[]) {
  for (const code of codes) applyVoucher(cart, code, createLines(cart.entries, cart.owner));
}

const COMBO_SAMPLE = 'The second one at half price';

export const basketScenarios: Readonly<Record<string, BasketScenario>> = {
  'basket-products': {
    description: 'Products: reduced, cheaper for members, with a very long name, without sizes',
    createEntries: (concept) => [
      createEntry(findSampleProduct(concept, 'Many colours'), 2),
      createEntry(findSampleProduct(concept, 'A lower price for members')),
      createEntry(findSampleProduct(concept, 'A very long name')),
      createEntry(findSampleProduct(concept, 'No sizes')),
    ],
  },
  'basket-combo': {
    description: 'A combo, and another piece of one of its products',
    createEntries: (concept) => [
      createEntry(findSampleProduct(concept, COMBO_SAMPLE)),
      createEntry(findSampleProduct(concept, 'Many colours')),
      createEntry(findSampleProduct(concept, COMBO_SAMPLE, 1), 2),
    ],
  },
  'basket-gift-card': { description: 'A gift card', createEntries: createGiftCardEntries },
  'basket-sold-out': {
    description: 'Products that can’t be ordered: sold out, too few left, or more than allowed',
    createEntries: (concept) => {
      const soldOut = findSampleProduct(
        concept,
        'Sizes sold out: some in the first colour, all in the second',
        1,
      );
      const almostSoldOut = findSampleProduct(concept, 'One left of each size');
      return [
        createEntry(soldOut, 1, soldOut?.sizes[0]),
        createEntry(almostSoldOut, 2, almostSoldOut?.sizes[0]),
        createEntry(findSampleProduct(concept, 'At most two in one order'), 3),
        createEntry(findSampleProduct(concept, 'One left of each size', 1)),
      ];
    },
  },
  'basket-coupons': { description: 'Promo codes to choose from', createEntries: createParcelEntries },
  'basket-vouchers': {
    description: 'A promo code and a refund',
    createEntries: createParcelEntries,
    setUp: (cart) => applyVouchers(cart, ['FULLPRICE10', 'SORRY249']),
  },
  'basket-member-voucher': {
    description: 'A voucher for members',
    createEntries: createParcelEntries,
    setUp: (cart) => applyVouchers(cart, ['MEMBERS150']),
  },
  'basket-credit': {
    description: 'A voucher that earns credit for the next order',
    createEntries: createParcelEntries,
    setUp: (cart) => applyVouchers(cart, ['NEXTTIME150']),
  },
  'basket-old-voucher': {
    description: 'An expired voucher',
    createEntries: createParcelEntries,
    setUp: (cart) => {
      cart.voucherCodes = ['MONSOON100'];
    },
  },
  'basket-near-free-delivery': {
    description: 'Almost enough for free delivery, and no shopper is a member',
    createEntries: (concept) => [
      createEntry(catalogue[concept].products.find(({ wasPrice, price }) => price > 700 && wasPrice < 999)),
    ],
    setUp: ({ owner }) => {
      if (owner) owner.memberOf = [];
    },
  },
  'basket-reward-points': {
    description: 'Paid partly with points, credit and a gift card, and the rest on delivery',
    createEntries: createParcelEntries,
    setUp: (cart) => {
      if (!cart.owner?.credit) return;
      cart.paidWith = { points: 120, credit: 99.5 };
      applyGiftCard(cart, '6003510000004821', GIFT_CARD_PIN);
      cart.payMode = PAY_ON_DELIVERY;
    },
  },
  'basket-furniture': {
    description: 'Products that the shop’s own van delivers, and a parcel (Nesterra and Pemmi)',
    createEntries: createFurnitureEntries,
  },
  'basket-thirty-rows': {
    description: 'Thirty rows',
    createEntries: (concept) =>
      keepOnePerStyle(catalogue[concept].products)
        .slice(0, 30)
        .map((product) => createEntry(product)),
  },
  'basket-left': {
    description: 'Products that the home page reminds the shopper of after five seconds',
    createEntries: createParcelEntries,
    setUp: () => {
      sandboxData.showsBasketReminder = true;
    },
  },
  'basket-empty': { description: 'An empty basket', createEntries: () => [] },
};

/** Replaces the cart's entries with those of a scenario. */
export function fillCart(cart: Cart, { createEntries, setUp }: BasketScenario) {
  cart.entries = createEntries(cart.concept).flatMap((entry) => entry ?? []);
  setUp?.(cart);
}
