/** General error texts for the shopper, and texts for some status codes of the backend. */
import { getApiErrorDetails } from './apiErrorMessages';

/**
 * The general texts and the status codes share one set of keys, so a status code must not be
 * called `mid` or `title`. `long` is the last resort of `getErrorMessageFromStatusCode` and also
 * of the error dialog, so it must stay and must not be empty. An entry for a status code is only
 * shown if `getApiErrorDetails` gives no text for the same code. Its text is shown unchanged,
 * because the `params` go to `getApiErrorDetails` alone: a placeholder for an amount would stay
 * unfilled here. `handleGenericError.ts` repeats the key that ends in `shippingdetailsapi`, so
 * change both together.
 */
export const errorTexts = {
  en: {
    sort: 'Error!!!',
    mid: 'Something went wrong.',
    long: 'Something went wrong. Please try after sometime.',
    title: "HMM, THIS ISN'T RIGHT",
    errorLine:
      'The link may be broken, we ve taken the page down or you may have typed the link incorrectly. The truth is out there.',
    line1: 'The link may be broken, we ve taken the page down or you may have',
    line2: 'typed the link incorrectly. The truth is out there.',
    btnTxt: 'TAKE ME HOME',
    quantity: 'Quantity',
    notInStock: 'is not in stock',
    // Texts for status codes that have no text in `apiErrorMessages`.
    'apply.voucher.message.failure': 'Oops! Your Voucher Code cannot be applied.',
    'cart.generic.global.error': "Oops, we've spotted some errors. Please fix them to continue.",
    'cart.delivery.address.missing': 'You must provide a delivery address in order to go to the next step.',
    'cart.delivery.mode.missing': 'Delivery Mode is Missing.',
    'cart.paymentmode.missing': 'Payment Mode is Missing. Please select a Payment method.',
    'cart.paymentinfo.missing': 'Please fill in your payment information.',
    'cart.voucher.expired': 'Expired or Invalid voucher applied',
    'cart.entries.missing': 'Cart Entries are Missing.',
    'cart.calculation.error':
      "Oops! looks like you've run into an issue. Please fix it to continue shopping.",
    'cart.validation.failed': 'Card Validation is Failed.',
    'cart.product.discountinued.failure': 'So sorry, this product is no longer available.',
    'cart.doublePromotion.error':
      "Oops! Looks like we've run into an issue. Please recheck the total amount and place your order.",
    'kelvara.basket.validation.cart.voucher.expired':
      "We're sorry, this voucher is invalid. Please remove it to continue.",
    'product.discontinued.error.msg':
      'Oops! This product has now been discontinued. Please remove it from your basket to continue.',
    'product.outofstock.error.msg':
      'Oops! This product has gone Out Of Stock. Please remove it from your basket to continue.',
    'product.lowstock.error.msg':
      'Oops! This product has gone Low Stock. Please change the quantity to continue.',
    'product.threshold.error.msg':
      "We're sorry, you've exceeded the maximum permitted quantity. Please reduce the quantity and try again.",
    'get.billing.details.error': 'Cannot set selected address, please try setting another.',
    'kelvara.nesterra.delivery.slot.reservation.error.extn_001': 'Pincode not mapped to any region.',
    'kelvara.nesterra.delivery.slot.reservation.error.extn_002': 'No Stock Available for the added product.',
    'kelvara.nesterra.delivery.slot.reservation.error.extn_003': 'No Response from RMS.',
    'kelvara.nesterra.delivery.slot.reservation.error.extn_004': 'Reservation ID is Null.',
    'kelvara.nesterra.delivery.slot.reservation.error.extn_005': 'Reservation Failed in RMS.',
    'kelvara.nesterra.delivery.slot.reservation.error.extn_006': 'No Reservation Exists.',
    'kelvara.nesterra.delivery.items.remove.error.message':
      'We are sorry, we are unable to deliver your Nesterra products at the moment. Check back later or continue shopping our other brands.',
    'kelvara.common.delivery.error.message':
      'We are sorry, we are unable to deliver your products at the moment. Check back later or continue shopping our other brands.',
    'kelvara.nesterra.delivery.error.message':
      'We are sorry, we are unable to deliver your products at the moment. Check back later or continue shopping our other brands.',
    'kelvara.grendo.delivery.error.message':
      'We are sorry, we are unable to deliver your products at the moment. Check back later or continue shopping our other brands.',
    'delivery.restricted.slot.error.message':
      'We are sorry, we are unable to deliver your Nesterra products at the moment. Check back later or continue shopping our other brands.',
    'checkout.error.authorization.failed':
      "We're sorry, your payment attempt has failed. Please check your details and try again.",
    'checkout.error.cart.notcalculated':
      "Oops! looks like you've run into an issue. Please fix it to continue shopping.",
    'zelvo.slot.notavailable.error.message':
      "Oops! The delivery slot you've chosen is no longer available. Please select a new delivery date and time.",
    'zelvo.slot.notavailable.error.message.shippingdetailsapi':
      "We're sorry, we're unable to service your Nesterra products at the moment. Please check back later or continue shopping with our other brands.",
    'address.area.slot.missing.mandatory.information': 'No delivery slots found.',
    'clickcollect.invalid.input': 'Certain input provided by you is invalid.',
    'clickcollect.selected.invalid.pos': 'Selected store is not eligible for cart.',
    'clickcollect.pos.ineligible': 'Selected store does not exist.',
    'clickcollect.pos.invalid': 'Selected store does not exist.',
    'clickcollect.cart.ineligible': 'Your cart is not eligible for click and collect.',
    'clickcollect.invalid.payment.mode':
      "We're sorry, Cash on Delivery is not available for Click & Collect. Please use your Credit or Debit Card to pay for your order.",
    'reservation.failure.code':
      'Sorry, a few products are not available in your location. Please try a different location or remove them from your basket.',
    'text.payment.error.bnpl.option.exceed.threshold':
      'This payment method is currently unavailable for your order. Please select an alternative payment method to continue.',
  },
} as const;

/**
 * A `Map` finds nothing but the entries put into it. With a plain object, the status code
 * `constructor` would return an inherited function instead of a text; here `get` returns undefined
 * and the shopper sees `long`. The `Map` also accepts any string, while the type of
 * `errorTexts.en` only allows its literal keys. Capital letters count: `clickcollect.pos.invalid`
 * gives "Selected store does not exist.", but `Clickcollect.pos.invalid` isn't found in it. An
 * empty status code never gets this far, because the function returns it as it is.
 */
const englishTexts = new Map<string, string>(Object.entries(errorTexts.en));

/**
 * Returns the text for a status code, or a general text for an unknown code. The first of the `params` is an amount.
 */
export const getErrorMessageFromStatusCode = (statusCode: string, params?: readonly unknown[] | null) =>
  statusCode &&
  (getApiErrorDetails(statusCode, params).message || englishTexts.get(statusCode) || errorTexts.en.long);

/** Names under which the web shop uses this code. */
export { errorTexts as errors };
