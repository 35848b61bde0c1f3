/** What marketing learns of a cart on its way to an order. */
import type { CheckoutCartData } from '@/features/checkout/state/cart';
import type { SavedAddress } from '@/features/checkout/state/shipping';
import type { ConfirmedOrderEntry } from '@/features/payment/state/orderConfirmation';
import { listOf } from '@/services/records';

/** A combo's products stand in its place. */
export const itemsOf = (entries: readonly ConfirmedOrderEntry[]) =>
  entries.flatMap((entry) => (listOf(entry.entries).length ? listOf(entry.entries) : entry));

export function namesOf(entries: readonly ConfirmedOrderEntry[]) {
  const products = itemsOf(entries).map(({ product = {} }) => product);
  const categories = products.map((product) => listOf(product.categories)[0]);
  return {
    mo_productNameList: products.map(({ name = '' }) => name),
    mo_productIdList: products.map(({ colorVariantCode, code = '' }) => colorVariantCode || code),
    mo_categoryNameList: categories.map((category) => category?.name ?? ''),
    mo_categoryCodeList: categories.map((category) => category?.code ?? ''),
  };
}

export const getMoengagePaymentStatusEventData = (
  status: 'SUCCESS' | 'FAILURE' | 'CANCELLED',
  orderCode: string,
  paymentMode: string,
  { entries, totalPrice, appliedVouchers }: CheckoutCartData,
  { postalCode = '' }: Partial<SavedAddress>,
) => ({
  ...namesOf(entries),
  mo_orderId: orderCode,
  mo_paymentStatus: status === 'SUCCESS',
  mo_paymentMode: paymentMode,
  // Campaigns read this one as "paid on delivery".
  mo_shippingMode: paymentMode === 'COD_PAYMENT_MODE',
  mo_orderStatus: status === 'SUCCESS' ? 'Placed' : '',
  mo_amount: totalPrice,
  mo_deliveryPincode: postalCode,
  mo_voucherApplied: appliedVouchers.length > 0,
  mo_appliedVoucherCodes: appliedVouchers.map(({ voucherCode }) => voucherCode),
  mo_appliedVoucherAmount: appliedVouchers.map(({ value }) => String(value)),
  mo_currency: 'INR',
});
