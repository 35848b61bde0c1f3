/** Names, patterns and texts that several features use. */
import { settings } from 'build:settings';

// The shops
export const CONCEPT_AURALIS = 'auralis';
export const CONCEPT_TORVOZUZARUZ = 'torvo';
export const CONCEPT_NESTERRA = 'nesterra';
export const CONCEPT_PEMMI = 'pemmi';

/** URL of the host for the shops' images. It ends with "/". */
export const DEFAULT_ASSETS_URL = settings.assetsUrl;
export const CONCEPT_AURALIS_LOGO = `${DEFAULT_ASSETS_URL}website_images/static-pages/brand_exp/brand2images/logos/prod/auralis-logo-101x34.svg`;
export const CONCEPT_TORVOZUZARUZ_LOGO = `${DEFAULT_ASSETS_URL}website_images/in/logos/logo-torvo.svg`;
export const CONCEPT_NESTERRA_LOGO = `${DEFAULT_ASSETS_URL}website_images/in/logos/new-logo-nesterra.svg`;

/** Names of the builds that use production images and real payments. */
export const COMMON_PROD_ENVS_FOR_IMAGE_ENV: readonly string[] = ['beta', 'preprod', 'www'];

// Shoppers
export const GUEST_USER = 'GUEST_USER';
export const LOGGED_IN_USER = 'LOGGED_IN_USER';

// Paths of the web shop. `navigate` opens the app's screen for each of them.
export const PREFIX_URL = '/in/en/';
export const CHECKOUT_BASKET_PAGE_URL = '/in/en/cart';
export const QUICK_CHECKOUT_PAGE_URL = '/in/en/newCheckout';
/** Path of the order confirmation. Append the order's code. */
export const NEW_THANK_YOU_PAGE_URL = '/in/en/orderConfirmation/';
export const WISHLIST_PAGE_URL = '/my-account/wishlist';
export const LOYALTY_PAGE_URL = '/my-account/loyalty';
export const TERMS_AND_CONDITIONS_URL = '/in/en/termsandconditions';
export const PRIVACY_POLICY_URL = '/in/en/privacypolicy';

export const HOMEPAGE_PAGE_URL_PATTREN = /^\/in\/en\/?$/i;
export const CHECKOUT_BASKET_PAGE_URL_PATTREN = /^\/in\/en\/cart/im;
export const CHECKOUT_PAYMENT_PAGE_URL_PATTREN = /\/newCheckout/i;

// Names of pages, screens and device types
export const SHOP_IN_SHOP = 'ShopInShop';
export const PAGE_TYPE_SEARCH = 'search';
export const DEVICE_TYPE_PHONE = 'phone';
/** Name of the page that recommends products to a shopper who has bought something in a store. */
export const OFFLINE_TO_ONLINE_PAGE = 'r';
export const CHECKOUT_PAGE_DATA = {
  checkoutPageId: 'checkout',
  checkoutPageJsName: 'CheckoutPage',
  checkoutRouteParams: ['cart', 'shipping', 'payment'],
} as const;

// Keys of values in the phone's storage
export const COOKIE_NAME_FOR_PIN_CODE = '_kvnupin';
export const COOKIE_NAME_FOR_CITY = '_kvnucity';
export const COOKIE_NAME_FOR_GEOSEGMENT = '_kvnugeosegment';
export const COOKIE_NAME_FOR_ADDRESSID = '_kvnuaddressid';
/** The pincode that the shopper last chose outside the checkout. */
export const COOKIE_NAME_FOR_HANDLING_PINCODE_ERRORS = '_kvnupfe';
/** The pincode for which the shopper last searched stores. */
export const COOKIE_LAST_PIN_CODE = '_kvnupinlst';

// Names and codes of the backend
/** Type of the voucher with which the backend represents the shopper's store credit. */
export const MY_CREDITS_VOUCHER_TYPE_CODE = 'KVNMyCreditVoucher';
export const ORDER_SUCCESS = 'ORDER_SUCCESS';
export const MAX_ITEM_ORDER_PAGE_COUNT = 10;
export const CART_INFO_ERROR_TYPE_CART_ERROR_PATTERN = /CartError/i;
export const CART_INFO_ERROR_REASON_NOT_FOUND_PATTERN = /notFound/i;
export const CART_INFO_ERROR_MESSAGE_CART_NOT_FOUND_PATTERN = /Cart not found./i;

// Messages to shoppers
export const INTERNET_NOT_WORKING = 'You are offline. Please check your internet.';
export const SOMETHING_WENT_WRONG_TRY_LATER = 'Oops! something went wrong! Please try again later.';
export const CART_PINCODE_DETAILS_API_ERROR_MESSAGE =
  'Update delivery cost against pin-code is failed. Please try again later.';
export const UNABLE_TO_APPLY_BANK_OFFER_MESSAGE =
  'Unable to apply bank offer for your cart. Please try again later.';
export const UNABLE_TO_REFRESH_USER_CART_MESSAGE = 'Unable to refresh your cart. Please try again later.';
export const NO_EXCHANGE_FOR_PINCODE = 'Exchange not available for this pincode.';
export const PINCODE_CHANGE_COMMUNICATION_PAYMENT =
  'Your estimated delivery date, offers and exchange eligibility have been updated based on the location';
export const RBI_GUIDLINE_MESSAGE =
  'As per RBI guidelines, your card details would be stored as an encrypted and secure token with your card network ( Visa , MasterCard etc. ) which can be used for subsequent transactions on Auralis, Torvo or Nesterra.';

// Names of requests. When a request fails, its error contains this name, so that a worker that sends several requests
// knows which one has failed.

// Session, configuration and delivery location
export const CREATE_TOKEN_API_METHOD_NAME = 'tokenApi';
export const REACT_CONFIG_API_METHOD_NAME = 'configApi';
export const PINCODE_DETAILS_API_METHOD_NAME = 'pinCodeDetailsApi';
export const GET_GEOSEGMENT_API_METHOD_NAME = 'get Geo Segment Api';
export const GET_GEOUSERSEGMENT_API_METHOD_NAME = 'get Geo User Segment Api';

// Pages, search and products
export const SHOP_IN_SHOP_API_METHOD_NAME = 'sisPageApi';
export const UNBXD_AUTO_SUGGEST_API_NAME = 'unbxdAutoSuggestApi';
export const UNBXD_CATEGORY_DATA_API_NAME = 'unbxdCategoryApi';
export const CHAT_GPT_API_NAME = 'chatGptApi';
export const AI_QUESTIONNAIRE_API = 'aiQuestionnaireApi';
export const BRAND_SIZE_INFO_API_METHOD_NAME = 'get Size Guide Api';
export const FETCH_BANK_OFFERS_API_METHOD_NAME = 'fetchBinBasedOfferApi';
export const FETCH_BANK_OFFER_TNC_METHOD_NAME = 'bankOfferTnCApi';

// Basket and favourites
export const ADD_TO_CART_API_METHOD_NAME = 'addBasketApi';
export const ADD_GIFTCARD_TO_CART_API_METHOD_NAME = 'addGiftCardToBasketApi';
export const REMOVE_ITEM_FROM_CART_METHOD_NAME = 'removeBasketItemApi';
export const CREATE_CART_API_METHOD_NAME = 'cartApi';
export const GET_CART_DETAILS_API_METHOD_NAME = 'cartDetailsApi';
export const GET_USER_FAVOURITE_LIST_API_METHOD_NAME = 'fetchUserFavouriteList';
export const GET_FAVOURITES_ITEM_CODES_API_METHOD_NAME = 'getFavouriteItemCodesApi';
export const ADD_ITEM_TO_FAVOURITE_LIST_API_METHOD_NAME = 'addItemToFavouriteListApi';
export const MOVE_ITEM_TO_FAVOURITE_LIST_API_METHOD_NAME = 'moveItemToFavouriteListApi';
export const REMOVE_ITEM_FROM_FAVOURITE_LIST_API_METHOD_NAME = 'removeItemFromFavouriteListApi';

// Checkout
export const QUICK_CHECKOUT_GET_SHIPPING_DETAILS_API_METHOD_NAME = 'getShippingDetailsApi';
export const QUICK_CHECKOUT_CHANGE_DELIVERY_MODE_API_METHOD_NAME = 'quickCheckoutChangeDeliveryModeApi';
export const QUICK_CHECKOUT_CHANGE_PINCODE_API_METHOD_NAME = 'quickCheckoutPincodeServiceabilityApi';
export const QUICK_CHECKOUT_DELIVERY_SLOTS_API_METHOD_NAME = 'getDeliverySlotsApi';

// Payment
export const QUICK_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME = 'getBillingDetailsApi';
export const QUICK_CHECKOUT_CLICK_COLLECT_BILLING_DETAILS_API_METHOD_NAME =
  'getClickAndCollectBillingDetailsApi';
export const QUICK_CHECKOUT_CHANGE_PAY_MODE_API_METHOD_NAME = 'changePayModeApi';
export const QUICK_CHECKOUT_PLACE_ORDER_API_METHOD_NAME = 'placeOrderApi';
export const QUICK_CHECKOUT_CREATE_PENDING_PAYMENT_TRANSACTION_API_METHOD_NAME =
  'createPendingPaymentTransactionApi';
export const CREATE_PAYMENT_TRANSACTION_API_METHOD_NAME = 'createPaymentTransactionApi';
export const QUICK_CHECKOUT_QR_PAYMENT_STATUS_API_METHOD_NAME = 'qrPaymentStatus';
export const QUICK_CHECKOUT_MY_CREDITS_API_METHOD_NAME = 'myCreditsApi';
export const QUICK_CHECKOUT_UPDATE_KVZ_POINTS_API_METHOD_NAME = 'updateKvzPointsApi';
export const QUICK_CHECKOUT_APPLY_GIFT_CARD_API_METHOD_NAME = 'applyGiftCardApi';
export const QUICK_CHECKOUT_REMOVE_GIFT_CARD_API_METHOD_NAME = 'removeGiftCardApi';
export const FETCH_CARD_NETWORK_API_METHOD_NAME = 'fetchCardNetworkApi';
export const FETCH_SAVED_CARDS_LIST_API_METHOD_NAME = 'fetchSavedCardsApi';
export const APPLY_BANK_OFFER_API_METHOD_NAME = 'applyBankOfferApi';
export const FETCH_BANK_OFFER_FROM_HYBRIS_API_METHOD_NAME = 'fetchBankOfferFromHybrisApi';
export const CREATE_BNPL_ELIGIBILITY_CHECK_API = 'checkBnplMerchantEligibility';

// Account
export const GIFTCARD_RESEND_API_NAME = 'giftCardResendApi';
export const MYACCOUNT_MENU_API_NAME = 'myAccountMenuApi';
export const STORE_ORDERS_API_NAME = 'Offline to online Api';

// In the store
export const SELF_CHECKOUT_GET_BILLING_DETAILS_API_METHOD_NAME = 'getInstoreBillingDetailsApi';
export const SELF_CHECKOUT_CHANGE_PAY_MODE_API_METHOD_NAME = 'changeInstorePayModeApi';
export const SELF_CHECKOUT_PLACE_ORDER_API_METHOD_NAME = 'placeInstoreOrderApi';
export const SELF_CHECKOUT_CREATE_PENDING_PAYMENT_TRANSACTION_API_METHOD_NAME =
  'instoreCreatePendingPaymentTransactionApi';

/** Names under which the web shop uses this code. */
export { STORE_ORDERS_API_NAME as OFFLINE_TO_ONLINE_API_METHOD_NAME };
