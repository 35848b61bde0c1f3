/** The sandbox's shoppers: a member with several orders, an employee of the shops, and a new shopper without orders. */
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

/** The person who gets a gift card by e-mail. */
export interface Receiver {
  name: string;
  email: string;
  mobile: string;
  message: string;
}

/** An entry of a cart or an order: one size of a product. */
export interface Entry {
  /** Code of the product's size. */
  code: string;
  quantity: number;
  receiver?: Receiver;
}

/** Everything besides the entries that affects the total of a cart or an order. */
export interface OrderTerms {
  /** Voucher codes, in the order in which the shopper applied them. */
  voucherCodes?: string[];
  /** Pincode of the delivery location, on which the delivery charges depend. */
  pincode?: string;
  /**
   * Amounts in rupees that the shopper pays with reward points, credit and gift cards, before the rest is paid with
   * `payMode`.
   */
  paidWith?: {
    points?: number;
    credit?: number;
    giftCards?: readonly Pick<GiftCard, 'number' | 'balance'>[];
  };
  /** Key of the bank offer for the shopper's card. */
  bankOfferKey?: string;
  /** Payment method for the remaining amount. */
  payMode?: string;
  /** Whether the shopper picks the order up in a store. */
  isCollected?: boolean;
  /** Code of the store in which the shopper scans the products, to take them home at once. */
  visitedStoreCode?: string;
}

/** The person who picks an order up in a store. */
export interface Collector {
  customerName: string;
  email: string;
  mobileNumber: string;
}

/** The latest payment that the shopper has started at a bank, with the choices on which its amount depends. */
export interface Transaction extends Pick<OrderTerms, 'payMode' | 'bankOfferKey'> {
  amount: number;
  /** Pay-later company that registers the shopper when this payment is approved. */
  payLater?: string;
}

/** The shopper's choices at the checkout. */
export interface Checkout extends OrderTerms {
  address?: Address;
  /** Delivery time of the shop's own van. The date has the form "25-1-2025". */
  slot?: { date: string; startTime: string; endTime: string };
  /** Code of the store that the shopper chose last for pickup. */
  pickupStoreCode?: string;
  collector?: Collector;
  transaction?: Transaction;
}

export interface Order extends Checkout {
  code: string;
  /**
   * The shopper's employee status and memberships when they ordered. The order's total depends on them, and must not
   * change later.
   */
  buyer?: Pick<Shopper, 'isEmployee' | 'memberOf'>;
  concept: ConceptKey;
  entries: readonly Entry[];
  daysAgo: number;
  /** Latest delivery date of the parcels, as the shopper saw it at the checkout. */
  expectedDate?: string;
  status: 'Packed' | 'Out for delivery' | 'Delivered' | 'Returned';
}

/** A saved payment card. Most digits of its number are masked. */
export interface Card {
  id: string;
  number: string;
  issuer: string;
  isDebit: boolean;
}

export interface Shopper {
  /** Identifies the shopper in the URLs of backend requests. It has the form of an e-mail address. */
  uid: string;
  customerPK: string;
  firstName: string;
  lastName: string;
  signInMobile: string;
  gender: string;
  birthday: { day: string; month: string };
  isEmployee: boolean;
  /** Shops in which the shopper has a paid membership. */
  memberOf: readonly ConceptKey[];
  loyalty: { cardNumber: string; points: number };
  credit: number;
  cards: readonly Card[];
  /** Pay-later companies at which the shopper's mobile number is registered. */
  payLater: string[];
  /** Saved addresses. The list begins with the one that the shopper used last. */
  addresses: Address[];
  orders: Order[];
  /** Product codes of the favourites. */
  wishlist: string[];
}

/** Creates the number of a new loyalty card. It ends with the last four digits of the customer key. */
export const createLoyaltyCardNumber = (customerPK: string) => `600883001234${customerPK.slice(-4)}`;

const STATUSES = ['Out for delivery', 'Delivered', 'Returned'] as const;

/**
 * Creates three past orders in each shop, one with each status. Their products follow each other in the shop's
 * catalogue, beginning at an index that differs for each shopper.
 */
const createPastOrders = (firstProductIndex: number, buyer?: Order['buyer']) =>
  (Object.keys(catalogue) as ConceptKey[]).flatMap((concept, shopIndex) =>
    STATUSES.map((status, orderIndex): Order => {
      const start = firstProductIndex + orderIndex * 3;
      const productCount = 1 + ((orderIndex + shopIndex) % 3);
      const products = catalogue[concept].products.slice(start, start + productCount);
      return {
        // The index of the first product makes the code differ from those of other shoppers' orders.
        code: `${shopIndex + 1}0${firstProductIndex}47${orderIndex}82`,
        concept,
        buyer,
        daysAgo: 2 + orderIndex * 23,
        status,
        entries: products.map(({ sizes: [firstSize, , thirdSize = firstSize] }) => {
          return { code: thirdSize?.code ?? '', quantity: 1 };
        }),
      };
    }),
  );

/** Returns the codes of five favourites in each shop. They follow each other in the shop's catalogue. */
const createWishlist = (firstProductIndex: number) =>
  Object.values(catalogue).flatMap(({ products }) =>
    products.slice(firstProductIndex, firstProductIndex + 5).map(({ code }) => code),
  );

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
    wishlist: createWishlist(20),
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
    wishlist: createWishlist(52),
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
