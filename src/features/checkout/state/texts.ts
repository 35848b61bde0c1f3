/** Texts for shoppers that several parts of the checkout use. */

export const INVALID_PINCODE_MESSAGE = 'Invalid pincode, please try a valid pincode';
export const CART_SESSION_EXPIRED = 'You seem to have been logged out. Please visit our homepage.';
export const BNPL_ELIGIBILITY_FAILURE_MESSAGE =
  "Pay Later options aren't available right now. Please choose another payment method to complete your order.";
export const NO_DELIVERY_MESSAGE =
  "We're sorry, we're unable to deliver your Nesterra products at the moment.\nCheck back later or continue shopping our other brands.";
export const NO_FREE_DAYS_MESSAGE =
  "Oops! The delivery slot you've chosen is no longer available. Please select a new delivery date and time.";

/** Names under which the web shop uses this code. */
export {
  NO_DELIVERY_MESSAGE as COMMON_DELIVERY_SLOTS_API_ERROR_MESSAGE,
  NO_FREE_DAYS_MESSAGE as ZELVO_SLOT_NOT_AVAILABLE_ERROR_MESSAGE,
};
