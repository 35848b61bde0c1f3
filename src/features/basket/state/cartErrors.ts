/** Finds the messages for errors that the backend reports for a cart, such as low stock. */
import { toList, toRecordList } from '@/services/records';
import type { CartResponse } from './cartResponse';

const CART_GLOBAL_GENERIC_ERROR = "We're sorry, we can't place this order right now. Please try again.";

/**
 * Status code of an error without a reason. If there is no other error, the shopper sees `CART_GLOBAL_GENERIC_ERROR`.
 */
const CART_GENERIC_ERROR = 'cart.generic.global.error';

/**
 * Messages for the shopper by status code. `imageHighliterText` is shown on the item's image, `itemLevelMessage` below
 * the item. `cartLevelMessage` explains why the shopper can't check out.
 */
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
  /** Whether there is a message for this error. */
  show: boolean;
  /** Number of the cart entry, or empty if the error concerns the whole cart. */
  key: number | '';
  statusCode: string;
}

export interface CheckoutRestrictionMessage {
  id: string;
  show: boolean;
  message: string;
}

const findErrorTexts = (code: string) => CART_ERROR_MESSAGES.find(({ statusCode }) => statusCode === code);

export function getCartItemError(entryNumber: number | null, errors: readonly CartEntryError[]) {
  const error = errors.find(({ key }) => key === entryNumber);
  return (error && findErrorTexts(error.statusCode)) ?? null;
}

/** Returns the messages that explain why the shopper can't check out. Each message appears only once. */
export const getCheckoutRestrictionMessages = (
  errors: readonly CartEntryError[],
): CheckoutRestrictionMessage[] =>
  [...new Set(errors.flatMap(({ cartLevelMessage }) => cartLevelMessage ?? []))].map((message, index) => ({
    id: `crm_${index + 1}`,
    show: true,
    message,
  }));

/**
 * Returns the errors of single items and of the whole cart, with the messages for the shopper. If the cart has errors,
 * but the app has no message for any of them, `globalErrorMessage` contains a general message.
 */
export function getCartErrors({ cartValidationResponse }: CartResponse) {
  const { cartEntryErrors, globalErrors } = cartValidationResponse ?? {};
  const itemErrors = toRecordList(cartEntryErrors).map(({ key, value }) => ({
    key,
    statusCode: value?.statusCode,
  }));
  const hasCartErrors = toList(globalErrors).length > 0;
  // Leave out errors without a reason, because there is no message for them.
  const cartErrors = toRecordList(globalErrors)
    .filter(({ statusCode }) => statusCode !== CART_GENERIC_ERROR)
    .map(({ statusCode }) => ({ key: undefined, statusCode }));
  const allErrors = [...itemErrors, ...cartErrors].map(
    ({ key = '' as const, statusCode = '' }, index): CartEntryError => {
      const texts = findErrorTexts(statusCode);
      return { id: `cem_${index}`, show: Boolean(texts), key, statusCode, ...texts };
    },
  );
  const checkoutRestrictionsMessages = getCheckoutRestrictionMessages(allErrors);
  const needsGenericMessage = hasCartErrors && checkoutRestrictionsMessages.length === 0;
  return {
    cartEntriesErrors: allErrors,
    checkoutRestrictionsMessages,
    globalErrorMessage: needsGenericMessage ? CART_GLOBAL_GENERIC_ERROR : '',
  };
}

/** Names under which the web shop uses this code. */
export {
  getCartErrors as getCartEntriesErrors,
  getCartItemError as getCartItemErrorMessage,
  getCheckoutRestrictionMessages as getCheckoutRestrictionsMessagesFromCartEntriesErrorsList,
};
