/** Prepares the data of carts and orders for the marketing service and the social network. */
import type { CheckoutCartData } from '@/features/checkout/state/cart';
import type { SavedAddress } from '@/features/checkout/state/shipping';
import type { ConfirmedOrder, ConfirmedOrderEntry } from '@/features/payment/state/orderConfirmation';
import { toList, toRecordList } from '@/services/records';

/**
 * Returns the entries of an order. Replaces a combo, which consists of several products, with the entries of these
 * products.
 */
export const flattenCombos = (entries?: readonly ConfirmedOrderEntry[]) =>
  toList(entries).flatMap((entry) => (toList(entry.entries).length ? toList(entry.entries) : entry));

/** Returns the names, ids and categories of all ordered products, in the format of the marketing service. */
export function getMarketingProductFields(entries?: readonly ConfirmedOrderEntry[]) {
  const products = flattenCombos(entries).map(({ product = {} }) => product);
  const categories = products.map((product) => toList(product.categories)[0]);
  return {
    mo_productNameList: products.map(({ name = '' }) => name),
    mo_productIdList: products.map(({ colorVariantCode, code = '' }) => colorVariantCode || code),
    mo_categoryNameList: categories.map((category) => category?.name ?? ''),
    mo_categoryCodeList: categories.map((category) => category?.code ?? ''),
  };
}

/** Returns the data of the event that reports to the marketing service that the shopper is about to pay. */
export const getMoengageBillingEventData = (
  paymentMode: string,
  { totalPrice, totalItems, appliedVouchers }: CheckoutCartData,
  { firstName = '', cellphone = '', email = '', formattedAddress = '' }: Partial<SavedAddress>,
) => ({
  mo_date: new Date().toISOString().slice(0, 10),
  mo_paymentMode: paymentMode,
  mo_firstName: firstName,
  mo_phoneNo: cellphone,
  mo_email: email,
  mo_address: formattedAddress,
  mo_amount: totalPrice,
  mo_quantity: totalItems,
  mo_voucherApplied: appliedVouchers.length > 0,
  mo_appliedVoucherCodes: appliedVouchers.map(({ voucherCode }) => voucherCode),
  mo_currency: 'INR',
});

/** Returns the data of the event that reports to the marketing service whether a payment has succeeded. */
export const getMoengagePaymentStatusEventData = (
  status: 'SUCCESS' | 'FAILURE' | 'CANCELLED',
  orderCode: string,
  paymentMode: string,
  { entries, totalPrice, appliedVouchers }: CheckoutCartData,
  { postalCode = '' }: Partial<SavedAddress>,
) => ({
  ...getMarketingProductFields(entries),
  mo_orderId: orderCode,
  mo_paymentStatus: status === 'SUCCESS',
  mo_paymentMode: paymentMode,
  // Marketing campaigns use this field for "cash on delivery".
  mo_shippingMode: paymentMode === 'COD_PAYMENT_MODE',
  mo_orderStatus: status === 'SUCCESS' ? 'Placed' : '',
  mo_amount: totalPrice,
  mo_deliveryPincode: postalCode,
  mo_voucherApplied: appliedVouchers.length > 0,
  mo_appliedVoucherCodes: appliedVouchers.map(({ voucherCode }) => voucherCode),
  mo_appliedVoucherAmount: appliedVouchers.map(({ value }) => String(value)),
  mo_currency: 'INR',
});

type Purchase = Pick<ConfirmedOrder, 'code' | 'entries' | 'totalItems' | 'totalPrice'>;

/** Returns the data of a cart or an order in the format of the deep-link service. */
export const toBranchOrder = ({ code = '', entries, totalItems = 0, totalPrice }: Purchase) => ({
  orderId: code,
  productsList: flattenCombos(entries).map(({ product = {}, quantity = 0, totalPrice: price }) => ({
    name: product.name ?? '',
    id: product.colorVariantCode || product.code || '',
    imageUrl: toList(product.images)[0]?.url ?? '',
    item_price: String(price?.value ?? ''),
    quantity,
    code: product.code ?? '',
  })),
  numItems: totalItems,
  currencyType: 'INR',
  totalPrice: totalPrice?.value ?? 0,
});

/** Returns the data of a cart or an order in the format of the social network, which expects quantities as texts. */
export function toFacebookOrder(purchase: Purchase) {
  const { productsList, numItems, totalPrice } = toBranchOrder(purchase);
  return {
    productsList: productsList.map((item) => ({
      id: item.id,
      quantity: String(item.quantity),
      item_price: item.item_price,
    })),
    numItems,
    totalPrice,
  };
}

/** Returns the data of the event that reports a confirmed order to the marketing service. */
export function getMoengagePurchaseEventData(order: ConfirmedOrder, paymentMethod?: string) {
  const products = flattenCombos(order.entries).map(({ product }) => product);
  const {
    firstName = '',
    lastName = '',
    town = '',
    cellphone = '',
    email = '',
  } = order.deliveryAddress ?? {};
  const vouchers = toRecordList(order.appliedVouchers);
  return {
    ...getMarketingProductFields(order.entries),
    mo_date: new Date().toISOString().slice(0, 10),
    mo_orderId: order.code ?? '',
    mo_paymentMode: paymentMethod,
    // Marketing campaigns use this field for "cash on delivery".
    mo_shippingMode: paymentMethod === 'COD_PAYMENT_MODE',
    mo_orderStatus: 'SUCCESS',
    // If the order contains products of several shops, the last product's shop is reported.
    mo_concept: products.at(-1)?.concept?.name ?? '',
    mo_kvzPoint: order.loyaltyInfo?.totalAvailablePoints ?? 0,
    // Unlike the shopper's profile, an order may contain "Active" for a linked loyalty card.
    mo_kvzLinkStatus: ['LINKED', 'Active'].includes(order.loyaltyMemberData?.memberLinkingStatus ?? ''),
    mo_firstName: firstName,
    mo_lastName: lastName,
    mo_town: town,
    mo_phoneNo: cellphone,
    mo_email: email,
    mo_brands: products.map((product) => product?.brand?.name ?? ''),
    mo_voucherApplied: vouchers.length > 0,
    mo_appliedVoucherCodes: vouchers.map(({ voucherCode = '' }) => voucherCode),
    mo_appliedVoucherAmount: vouchers.map(({ value }) => String(value ?? '')),
    mo_quantity: order.totalItems ?? 0,
    mo_amount: order.totalPrice?.value ?? 0,
    mo_currency: 'INR',
  };
}

/** Names under which the web shop uses this code. */
export { toBranchOrder as getFormattedDataForEvents, toFacebookOrder as getFormatedCartDataForFbEvents };
