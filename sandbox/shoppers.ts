/** The people who shop here: one who has bought often, one who works for the group, and one who has just joined. */
import type { ConceptKey } from '@/config/settings';
import { catalogue } from './catalogue';
import type { GiftCard } from './giftCards';

export interface Address {
  id: string;
  firstName: string;
  lastName: string;
  cellphone: string;
  line1: string;
  line2: string;
  landmark?: string;
  town: string;
  region: { name: string; isocode: string };
  postalCode: string;
  defaultAddress: boolean;
}

/** Whom a gift card goes to. */
export interface Receiver {
  name: string;
  email: string;
  mobile: string;
  message: string;
}

/** A size of a product, by its code, and how many of it. */
export interface Entry {
  code: string;
  quantity: number;
  receiver?: Receiver;
}

/** What else decides what a basket or an order comes to. */
export interface OrderTerms {
  /** Codes, in the order in which they were applied. */
  vouchers?: string[];
  /** Where it goes. */
  pincode?: string;
  /** What the shopper set aside for it at the checkout, in rupees. */
  paidWith?: {
    points?: number;
    credit?: number;
    giftCards?: readonly Pick<GiftCard, 'number' | 'balance'>[];
  };
  /** Names what the bank of the shopper's card takes off. */
  bankOffer?: string;
  /** How the rest is paid, as the services name it. */
  payMode?: string;
  /** The shopper fetches it from a store. */
  isCollected?: boolean;
  /** Names the store that the shopper stands in, and carries it home from. */
  inStore?: string;
}

/** Who fetches an order from a store. */
export interface Collector {
  customerName: string;
  email: string;
  mobileNumber: string;
}

/** What the bank was asked for last, and what else was true then. */
export interface Transaction extends Pick<OrderTerms, 'payMode' | 'bankOffer'> {
  amount: number;
  /** Whom the shopper's mobile number will be known to. */
  payLater?: string;
}

/** What the shopper has decided at the checkout. */
export interface Checkout extends OrderTerms {
  address?: Address;
  /** When the shop's own van comes, on a day like "25-1-2025". */
  slot?: { date: string; startTime: string; endTime: string };
  /** The code of the store that was chosen last. */
  store?: string;
  collector?: Collector;
  transaction?: Transaction;
}

export interface Order extends Checkout {
  code: string;
  /** As whom the shopper bought it: what it came to stays, whatever they become later. */
  buyer?: Pick<Shopper, 'isEmployee' | 'memberOf'>;
  concept: ConceptKey;
  entries: readonly Entry[];
  daysAgo: number;
  /** By when its parcels are there, as the checkout said. */
  expectedDate?: string;
  status: 'Packed' | 'Out for delivery' | 'Delivered' | 'Returned';
}

/** A saved one; its number is masked. */
export interface Card {
  id: string;
  number: string;
  issuer: string;
  isDebit: boolean;
}

export interface Shopper {
  /** Names the shopper in addresses of the services; has the form of an e-mail address. */
  uid: string;
  customerPK: string;
  firstName: string;
  lastName: string;
  signInMobile: string;
  gender: string;
  birthday: { day: string; month: string };
  isEmployee: boolean;
  /** The shops whose paid membership they hold. */
  memberOf: readonly ConceptKey[];
  loyalty: { cardNumber: string; points: number };
  credit: number;
  cards: readonly Card[];
  /** Pay-later companies that know the shopper's mobile number. */
  payLater: string[];
  /** The one that was used last stands first. */
  addresses: Address[];
  orders: Order[];
  /** Codes of products. */
  wishlist: string[];
}

const STATUSES = ['Out for delivery', 'Delivered', 'Returned'] as const;

/** In every shop the same small history, with what sells there. */
const createPastOrders = (seed: number, buyer?: Order['buyer']) =>
  (Object.keys(catalogue) as ConceptKey[]).flatMap((concept, shop) =>
    STATUSES.map((status, at): Order => {
      const products = catalogue[concept].products.slice(
        seed + at * 3,
        seed + at * 3 + 1 + ((at + shop) % 3),
      );
      return {
        code: `${shop + 1}0${seed}47${at}82`,
        concept,
        buyer,
        daysAgo: 2 + at * 23,
        status,
        entries: products.map(({ sizes }) => ({ code: (sizes[2] ?? sizes[0])?.code ?? '', quantity: 1 })),
      };
    }),
  );

const pickFavourites = (seed: number) =>
  Object.values(catalogue).flatMap(({ products }) => products.slice(seed, seed + 5).map(({ code }) => code));

/** Where there is a membership. */
const SHOPS_WITH_MEMBERSHIP = ['auralis', 'torvo', 'nesterra'] as const;

export const createShoppers = (): Shopper[] => [
  {
    uid: 'asha.menon@mail.test',
    customerPK: '8796093054981',
    firstName: 'Asha',
    lastName: 'Menon',
    signInMobile: '+919876543210',
    gender: 'FEMALE',
    birthday: { day: '14', month: '8' },
    isEmployee: false,
    memberOf: SHOPS_WITH_MEMBERSHIP,
    loyalty: { cardNumber: '6008830012345671', points: 1240 },
    credit: 350,
    cards: [
      { id: '8796158296106', number: '411111******1111', issuer: 'visa', isDebit: false },
      { id: '8796158328874', number: '555555******4444', issuer: 'mastercard', isDebit: true },
    ],
    payLater: ['LAZYPAY'],
    addresses: [
      {
        id: '8796125003799',
        firstName: 'Asha',
        lastName: 'Menon',
        cellphone: '9876543210',
        line1: 'Flat 12, Gulmohar Residency',
        line2: '6th Cross, Indiranagar',
        town: 'Bengaluru',
        region: { name: 'Karnataka', isocode: 'IN-KA' },
        postalCode: '560038',
        defaultAddress: true,
      },
      {
        id: '8796125036567',
        firstName: 'Sudha',
        lastName: 'Menon',
        cellphone: '9000000011',
        line1: 'House 4, Lake View Road',
        line2: 'Panampilly Nagar',
        town: 'Kochi',
        region: { name: 'Kerala', isocode: 'IN-KL' },
        postalCode: '682036',
        defaultAddress: false,
      },
    ],
    orders: createPastOrders(4, { isEmployee: false, memberOf: SHOPS_WITH_MEMBERSHIP }),
    wishlist: pickFavourites(20),
  },
  {
    uid: 'kabir.sethi@mail.test',
    customerPK: '8796093087749',
    firstName: 'Kabir',
    lastName: 'Sethi',
    signInMobile: '+919876543211',
    gender: 'MALE',
    birthday: { day: '2', month: '3' },
    isEmployee: true,
    memberOf: [],
    loyalty: { cardNumber: '6008830012345689', points: 80 },
    credit: 0,
    cards: [],
    payLater: [],
    addresses: [
      {
        id: '8796125069335',
        firstName: 'Kabir',
        lastName: 'Sethi',
        cellphone: '9876543211',
        line1: '27 Basant Lane',
        line2: 'Civil Lines',
        town: 'Delhi',
        region: { name: 'Delhi', isocode: 'IN-DL' },
        postalCode: '110054',
        defaultAddress: true,
      },
    ],
    orders: createPastOrders(31),
    wishlist: pickFavourites(52),
  },
  {
    uid: '9876543212@mobile-login.example',
    customerPK: '8796093120517',
    firstName: 'Meher',
    lastName: 'Irani',
    signInMobile: '+919876543212',
    gender: '',
    birthday: { day: '', month: '' },
    isEmployee: false,
    memberOf: [],
    loyalty: { cardNumber: '', points: 0 },
    credit: 0,
    cards: [],
    payLater: [],
    addresses: [],
    orders: [],
    wishlist: [],
  },
];
