/** The parts of an error code such as "QP-VL-01": page, kind of error, number. All codes are listed in `errorCodes`. */

/** Areas of the app. Each page belongs to one of them. */
export const PAGE_CATEGORIES = {
  QUICK_CHECKOUT: 'QUICK_CHECKOUT',
  PAYMENT_SDK: 'PAYMENT_SDK',
  SYSTEM: 'SYSTEM',
} as const;

/** First part of an error code: the page. */
export const PAGE_PREFIXES = {
  QUICK_CHECKOUT_CART: 'QC',
  QUICK_CHECKOUT_PAYMENT: 'QP',
  QUICK_CHECKOUT_SHIPPING: 'QS',
  PAYMENT_SDK: 'QPS',
  API_GATEWAY: 'AG',
  NETWORK_ERROR: 'NE',
  AUTHENTICATION: 'AU',
  AUTHORIZATION: 'AZ',
  SYSTEM: 'SY',
} as const;

export interface PageInfo {
  name: string;
  category: keyof typeof PAGE_CATEGORIES;
  description: string;
}

export const PAGE_INFO: Readonly<Record<string, PageInfo>> = {
  QC: {
    name: 'Quick Checkout - Cart',
    category: PAGE_CATEGORIES.QUICK_CHECKOUT,
    description: 'Cart verification and validation page',
  },
  QP: {
    name: 'Quick Checkout - Payment',
    category: PAGE_CATEGORIES.QUICK_CHECKOUT,
    description: 'Payment selection and processing page',
  },
  QS: {
    name: 'Quick Checkout - Shipping',
    category: PAGE_CATEGORIES.QUICK_CHECKOUT,
    description: 'Shipping address and delivery options page',
  },
  QPS: {
    name: 'Payment SDK',
    category: PAGE_CATEGORIES.PAYMENT_SDK,
    description: 'Payment SDK payment processing alerts',
  },
};

/** Second part of an error code: the kind of error. */
export const ERROR_CATEGORIES = {
  VALIDATION: 'VL',
  NETWORK: 'NE',
  AUTHENTICATION: 'AU',
  AUTHORIZATION: 'AZ',
  PAYMENT: 'PY',
  API_GATEWAY: 'AG',
  SYSTEM: 'SY',
} as const;
