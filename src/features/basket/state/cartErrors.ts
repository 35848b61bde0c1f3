/** What the services have against a basket, and the words for it. */
import { toList, toRecordList } from '@/services/records';
import type { CartAnswer } from './cartAnswer';

const CART_GLOBAL_GENERIC_ERROR = "We're sorry, we can't place this order right now. Please try again.";

/** Says nothing of its own: the message for the whole basket does. */
const CART_GENERIC_ERROR = 'cart.generic.global.error';

/** `imageHighliterText` stands on the row's picture, `itemLevelMessage` below the row. */
const CART_ERROR_MESSAGES = [
  {
    statusId: 'LOW_STOCK',
    statusCode: 'product.lowstock.error.msg',
    imageHighliterText: 'Low in stock',
    itemLevelMessage: 'Item low in stock. Please reduce item quantity to checkout',
    cartLevelMessage:
      'Few <strong>products are low in stock,</strong> please <strong>reduce the quanity</strong> to check out',
  },
  {
    statusId: 'OUT_OF_STOCK',
    statusCode: 'product.outofstock.error.msg',
    imageHighliterText: 'Out of stock',
    itemLevelMessage: '',
    cartLevelMessage: '<strong>Remove the out of stock products</strong> to checkout',
  },
  {
    statusId: 'INVALID_VOUCHER',
    statusCode: 'cart.voucher.expired',
    imageHighliterText: '',
    itemLevelMessage: '',
    cartLevelMessage: 'We are sorry, this voucher is invalid. Please remove to continue.',
  },
  {
    statusId: 'MULTIPLE_VOUCHERS_CONCEPT',
    statusCode: 'cart.multiple.vouchers.concept',
    imageHighliterText: '',
    itemLevelMessage: '',
    cartLevelMessage: 'We are sorry, this voucher is invalid. Please remove to continue.',
  },
  {
    statusId: 'PRODUCT_THRESHOLD',
    statusCode: 'product.threshold.error.msg',
    imageHighliterText: '',
    itemLevelMessage: '',
    cartLevelMessage: 'Maximum allowed quantity for product exceeded',
  },
] as const;

export type CartItemError = (typeof CART_ERROR_MESSAGES)[number];

export interface CartEntryError extends Partial<Omit<CartItemError, 'statusCode'>> {
  id: string;
  /** There are words for it. */
  show: boolean;
  /** The entry number; empty when the fault is not one row's. */
  key: number | '';
  statusCode: string;
}

export interface CheckoutRestrictionMessage {
  id: string;
  show: boolean;
  message: string;
}

const findErrorTexts = (code: string) => CART_ERROR_MESSAGES.find(({ statusCode }) => statusCode === code);

export function getCartItemErrorMessage(entryNumber: number | null, errors: readonly CartEntryError[]) {
  const error = errors.find(({ key }) => key === entryNumber);
  return (error && findErrorTexts(error.statusCode)) ?? null;
}

/** Each message once, however many rows it is about. */
export const getCheckoutRestrictionsMessagesFromCartEntriesErrorsList = (
  errors: readonly CartEntryError[],
): CheckoutRestrictionMessage[] =>
  [...new Set(errors.flatMap(({ cartLevelMessage }) => cartLevelMessage ?? []))].map((message, index) => ({
    id: `crm_${index + 1}`,
    show: true,
    message,
  }));

export function getCartEntriesErrors({ cartValidationResponse }: CartAnswer) {
  const { cartEntryErrors, globalErrors } = cartValidationResponse ?? {};
  const cartEntriesErrors = [
    ...toRecordList(cartEntryErrors).map(({ key = '' as const, value }) => ({
      key,
      code: value?.statusCode,
    })),
    ...toRecordList(globalErrors)
      .filter(({ statusCode }) => statusCode !== CART_GENERIC_ERROR)
      .map(({ statusCode }) => ({ key: '' as const, code: statusCode })),
  ].map(({ key, code: statusCode = '' }, index): CartEntryError => {
    const texts = findErrorTexts(statusCode);
    return { id: `cem_${index}`, show: Boolean(texts), key, statusCode, ...texts };
  });
  const checkoutRestrictionsMessages =
    getCheckoutRestrictionsMessagesFromCartEntriesErrorsList(cartEntriesErrors);
  const isUnexplained = toList(globalErrors).length > 0 && checkoutRestrictionsMessages.length === 0;
  return {
    cartEntriesErrors,
    checkoutRestrictionsMessages,
    globalErrorMessage: isUnexplained ? CART_GLOBAL_GENERIC_ERROR : '',
  };
}
