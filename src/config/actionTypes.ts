/**
 * Action types that several features use. The basket, the checkout and the purchases in stores have lists of their own.
 * Never change the text of a type, also if it doesn't follow the usual pattern, because other code and stored data rely
 * on it.
 */
import { createActionTypes, createRequestActionTypes } from './createActionTypes';

// App core
export const GET_CONFIG_DATA = createRequestActionTypes('GET_CONFIG_DATA');
export const GET_TOKEN_DATA = createRequestActionTypes('GET_TOKEN_DATA');
/**
 * All four request members get an explicit text, because the texts leave out "_REQUEST": `START`
 * is "EMPTY_MESSAGE_SLOT_START". The empty list means that there are no extra members.
 */
export const EMPTY_MESSAGE_SLOT_REQUEST = createRequestActionTypes('EMPTY_MESSAGE_SLOT_REQUEST', [], {
  INIT: 'EMPTY_MESSAGE_SLOT_INIT',
  START: 'EMPTY_MESSAGE_SLOT_START',
  REJECTED: 'EMPTY_MESSAGE_SLOT_REJECTED',
  FULFILLED: 'EMPTY_MESSAGE_SLOT_FULFILLED',
});
export const META_DATA_REQUEST = createRequestActionTypes('META_DATA_REQUEST');
/**
 * `UPDATE` is also the beginning of the other two member names, so compare the whole type. A check
 * by prefix would confuse the three.
 */
export const ROUTER = createActionTypes('ROUTER', ['UPDATE', 'UPDATE_STATE', 'UPDATE_FROM']);
export const NAV = createActionTypes('NAV', [
  'MOBILE_MENU_OPEN',
  'MINI_BASKET_TOGGLE',
  'MINI_BASKET_OPEN',
  'MINI_BASKET_CLOSE',
]);

// Sign-in
export const LOGIN_API = createRequestActionTypes('LOGIN_API', ['SESSION']);
/** Dispatched when the shopper changes: `STARTED` after a sign-in, `ENDED` after a sign-out. */
export const SESSION = createActionTypes('SESSION', ['STARTED', 'ENDED']);
/**
 * Dispatched after the app has signed the shopper out because their session expired. The home screen is already open.
 */
export const SESSION_EXPIRED = 'SESSION_EXPIRED';
/**
 * The text of `HIDELOADER` doesn't contain the group's name, so a log of actions shows just
 * "HIDE_LOADER". A group that reused this general text would react to the sign-out's actions too.
 */
export const LOGOUT_API = createRequestActionTypes('LOGOUT_API', ['HIDELOADER'], {
  HIDELOADER: 'HIDE_LOADER',
});
/**
 * `INITSTATE` is a member besides the usual `INIT`, not another name for it. A reducer or watcher
 * for one of them isn't reached by the other. `ADD_BASKET` has the same pair.
 */
export const USER_REQUEST = createRequestActionTypes('USER_REQUEST', ['INITSTATE']);
export const SIGNUP_REQUEST = createRequestActionTypes('SIGNUP_REQUEST', ['CLEAR']);
export const MOBILELOGIN_REQUEST = createRequestActionTypes('MOBILELOGIN_REQUEST', ['CLEAR']);
export const CHECKEMAIL_API = createRequestActionTypes('CHECKEMAIL_API', ['CLEAR']);
export const LINKUSER_API = createRequestActionTypes('LINKUSER_API', ['CLEAR']);
/**
 * `CLEAR` has a dot in its text, "SENDEMAILOTP_API.CLEAR", while `CHECKEMAIL_API` and
 * `LINKUSER_API` set no text of their own for it. Refer to the constant instead of typing the text
 * by analogy with a neighbour.
 */
export const SENDEMAILOTP_API = createRequestActionTypes('SENDEMAILOTP_API', ['CLEAR'], {
  CLEAR: 'SENDEMAILOTP_API.CLEAR',
});
/**
 * As in `SENDEMAILOTP_API`, only `CLEAR` has an explicit text with a dot. The other members keep
 * the default.
 */
export const REGISTERNEWUSER_API = createRequestActionTypes('REGISTERNEWUSER_API', ['CLEAR'], {
  CLEAR: 'REGISTERNEWUSER_API.CLEAR',
});
export const MOBILEEMAILVERIFY_OTP = createRequestActionTypes('MOBILEEMAILVERIFY_OTP', ['CLEAR']);
export const EMAILVERIFY_OTP = createRequestActionTypes('EMAILVERIFY_OTP', ['CLEAR']);
export const FACEBOOK_API = createRequestActionTypes('FACEBOOK_API');
export const FORGOT_PASS_REQUEST = createRequestActionTypes('FORGOT_PASS_REQUEST');
export const SEND_OTP = createRequestActionTypes('SEND_OTP');
export const VERIFY_OTP = createRequestActionTypes('VERIFY_OTP');
export const REFERRAL_REQUEST = createRequestActionTypes('REFERRAL_REQUEST');
export const REFERRAL_APPLY_REQUEST = createRequestActionTypes('REFERRAL_APPLY_REQUEST');
export const WEBVIEW_AUTHENTICATION = createRequestActionTypes('WEBVIEW_AUTHENTICATION');
/**
 * The texts are made from the name "POPUP", not from the constant's name. `SEARCH_DIALOG` passes
 * the same name, so a member that was in both lists would get one type for two dialogs, and the
 * test of this module would report it.
 */
export const SIGNIN_SIGNUP = createActionTypes('POPUP', [
  'TOGGLE_SIGNIN',
  'TOGGLE_SIGNUP',
  'OPEN_SIGNIN',
  'OPEN_SIGNUP',
  'OPEN_FORGOT_PASS',
  'CLOSE_SIGNIN_SIGNUP',
]);
/**
 * Here each text equals its member's name, without the group's name in front. `as const` keeps the
 * literal types; without it, each member would be a mere `string`, and comparing an action's type
 * with it couldn't narrow a union of actions.
 */
export const MOBILE_VERIFY = {
  TOGGLE_MOBILE_VERIFY: 'TOGGLE_MOBILE_VERIFY',
  OPEN_MOBILE_VERIFY: 'OPEN_MOBILE_VERIFY',
  OPEN_OTP_VERIFY: 'OPEN_OTP_VERIFY',
  CLOSE_MOBILE_VERIFY: 'CLOSE_MOBILE_VERIFY',
} as const;
/**
 * The members look much like those of `MOBILE_VERIFY` and `EMAIL_VERIFY`, but no text is shared.
 * For example, the step with the OTP is "OPEN_MOBILEEMAILOTP_VERIFY" here, "OPEN_OTP_VERIFY" there
 * and "OPEN_EMAILOTP_VERIFY" in the last group. An action for one group is therefore not matched
 * by the other two.
 */
export const MOBILEEMAIL_VERIFY = {
  TOGGLE_MOBILEEMAIL_VERIFY: 'TOGGLE_MOBILEEMAIL_VERIFY',
  OPEN_MOBILEEMAIL_VERIFY: 'OPEN_MOBILEEMAIL_VERIFY',
  OPEN_MOBILEEMAILOTP_VERIFY: 'OPEN_MOBILEEMAILOTP_VERIFY',
  CLOSE_MOBILEEMAIL_VERIFY: 'CLOSE_MOBILEEMAIL_VERIFY',
} as const;
export const EMAIL_VERIFY = {
  TOGGLE_EMAIL_VERIFY: 'TOGGLE_EMAIL_VERIFY',
  OPEN_EMAIL_VERIFY: 'OPEN_EMAIL_VERIFY',
  OPEN_EMAILOTP_VERIFY: 'OPEN_EMAILOTP_VERIFY',
  CLOSE_EMAIL_VERIFY: 'CLOSE_EMAIL_VERIFY',
} as const;
/**
 * `START` has the bare group name as its text, so an action of the type "SHOW_WELCOME_PROMPT" is
 * the start and not the whole group. There is no `INIT` or `REJECTED`, because this isn't made as
 * a request group.
 */
export const SHOW_WELCOME_PROMPT = createActionTypes('SHOW_WELCOME_PROMPT', ['START', 'FULFILLED'], {
  START: 'SHOW_WELCOME_PROMPT',
});
/**
 * Works like `SHOW_WELCOME_PROMPT`: the bare name is the text of `START`, and only `FULFILLED` has
 * the default text.
 */
export const SHOW_LOGIN_PROMPT = createActionTypes('SHOW_LOGIN_PROMPT', ['START', 'FULFILLED'], {
  START: 'SHOW_LOGIN_PROMPT',
});
export const LOGIN_SOURCE = createActionTypes('LOGIN_SOURCE', ['SET', 'CLEAR']);

// Delivery location and personalisation
export const DELIVERY_LOCATION_REQUEST = createRequestActionTypes('DELIVERY_LOCATION_REQUEST');
export const SAVE_LOCATION_REQUEST = createRequestActionTypes('SAVE_LOCATION_REQUEST');
/**
 * `ERRORFORUI` is separate from `REJECTED`, and `ERRORFORUIRESET` from `RESET`. Code that handles
 * a rejected request or a reset doesn't see the UI's error types unless it lists them as well.
 */
export const PERSONALISATION_GET_GEOSEGMENT_REQUEST = createRequestActionTypes(
  'PERSONALISATION_GET_GEOSEGMENT_REQUEST',
  ['RESET', 'ERRORFORUI', 'ERRORFORUIRESET'],
);
export const PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST = createRequestActionTypes(
  'PERSONALISATION_GET_GEOUSERSEGMENT_REQUEST',
  ['RESET'],
);
export const USERADDRESSES_LIST_DATA_REQUEST = createRequestActionTypes('USERADDRESSES_LIST_DATA_REQUEST', [
  'RESET',
]);
/**
 * `COMPLETE_COLLECTION_REQUEST` also has a `SET_PREVIOUS_PID`, but the types differ because the
 * group names do. Dispatching one doesn't set anything that listens for the other.
 */
export const PIN_DETAILS = createRequestActionTypes('PIN_DETAILS', ['RESET', 'SET_PREVIOUS_PID']);
/**
 * `RESET` and `RESETLATLONGDATA` are two types, so a reducer needs a case for each. The same is
 * true of `LATLONG` and `LATLONGERROR`: a position and a failure to get one arrive as different
 * actions.
 */
export const PERSONALISATION_USER_SELECTED_DATA = createActionTypes('PERSONALISATION_USER_SELECTED_DATA', [
  'RESET',
  'TYPE',
  'ADDRESS',
  'PINCODE',
  'LATLONG',
  'LATLONGERROR',
  'RESETLATLONGDATA',
]);
export const PERSONALISATION_USER_SELECTED_LOCATION_AND_STEP = createActionTypes(
  'PERSONALISATION_USER_SELECTED_LOCATION_AND_STEP',
  ['DATA', 'RESET'],
);
/**
 * These five are plain strings, not members of a group, so import each one by itself. `HIDE` and
 * `RESET` of the modal are different types, and the processing loader has its own pair, so hiding
 * the modal doesn't by itself match the loader's type.
 */
export const PERSONALISATION_SHOW_MODAL = 'PERSONALISATION_SHOW_MODAL';
export const PERSONALISATION_HIDE_MODAL = 'PERSONALISATION_HIDE_MODAL';
export const PERSONALISATION_RESET_MODAL = 'PERSONALISATION_RESET_MODAL';
export const PERSONALISATION_SHOW_PROCESSING_LOADER = 'PERSONALISATION_SHOW_PROCESSING_LOADER';
export const PERSONALISATION_HIDE_PROCESSING_LOADER = 'PERSONALISATION_HIDE_PROCESSING_LOADER';

// Home and content pages
export const UBER_HOME_PAGE_REQUEST = createRequestActionTypes('UBER_HOME_PAGE_REQUEST');
export const UBER_HOME_PAGE_RELOAD_FLAG = createActionTypes('UBER_HOME_PAGE_RELOAD_FLAG', ['SET']);
export const SIS_PAGE_REQUEST = createRequestActionTypes('SIS_PAGE_REQUEST');
export const GET_CMS_CATEGORY_PAGE_REQUEST = createRequestActionTypes('GET_CMS_CATEGORY_PAGE_REQUEST');
export const GET_CATEGORY_PAGE_REQUEST = createRequestActionTypes('GET_CATEGORY_PAGE_REQUEST', ['RESET']);
export const APP_REQUEST = createRequestActionTypes('APP_REQUEST');
export const HOME_PAGE_REQUEST = createRequestActionTypes('HOME_PAGE_REQUEST', ['AMPFULFILLED']);
/**
 * The Algolia members stand beside the four usual ones: `STARTALGOLIA`, `ALGOLIAREJECTED` and
 * `ALGOLIAFULFILLED` aren't matched by code that waits for `START`, `REJECTED` or `FULFILLED`.
 * `DIDUPDATE` has its own text, "DEPARTMENT_PAGE_DID_UPDATE", which leaves out "REQUEST".
 */
export const DEPARTMENT_PAGE_REQUEST = createRequestActionTypes(
  'DEPARTMENT_PAGE_REQUEST',
  ['FULFILLEDSTATUS', 'AMPFULFILLED', 'STARTALGOLIA', 'DIDUPDATE', 'ALGOLIAREJECTED', 'ALGOLIAFULFILLED'],
  { DIDUPDATE: 'DEPARTMENT_PAGE_DID_UPDATE' },
);
/**
 * This is a plain group that lists `INIT`, `START` and `REJECTED` itself but has no `FULFILLED`;
 * data arrives through the members made for it. The text of `UPDATESUBCATEGORIES` is
 * "DEPARTMENT_UPDATECATEG", which is easily taken for `UPDATECATEGORIES`, a different type.
 */
export const DEPARTMENT = createActionTypes(
  'DEPARTMENT',
  ['INIT', 'START', 'REJECTED', 'PDPDEPARTMENTSDATA', 'UPDATECATEGORIES', 'UPDATESUBCATEGORIES'],
  { UPDATESUBCATEGORIES: 'DEPARTMENT_UPDATECATEG' },
);
/**
 * The member names and texts don't run in parallel: `SHOWPDPMODEL` is "SHOW_DEPT_MODEL", without
 * "PDP", while `SHOWUHPMODEL` has "UHP" in its text. There are two types for showing but one
 * `HIDE`, so the type of a hide action doesn't tell which of them was open.
 */
export const SHOW_DEPT_MODEL = {
  SHOWPDPMODEL: 'SHOW_DEPT_MODEL',
  SHOWUHPMODEL: 'SHOW_DEPT_UHP_MODEL',
  HIDE: 'HIDE_DEPT_MODEL',
  DEPT: 'SHOW_DEPT_CATEGORIES',
  SETSHOWUHPMODEL: 'SET_SHOW_UHP_MODEL',
  SETSHOWPDPMODEL: 'SET_SHOW_PDP_MODEL',
} as const;
export const ONE_CLICK_CHECKOUT_REQUEST = createRequestActionTypes('ONE_CLICK_CHECKOUT_REQUEST', ['RESET']);
/**
 * The text of `RESET` has "DATA" where the group's name has "REQUEST". `CART_COUPONS_REQUEST` does
 * the same with its reset.
 */
export const SEGMENTATION_BANNER_REQUEST = createRequestActionTypes(
  'SEGMENTATION_BANNER_REQUEST',
  ['RESET'],
  {
    RESET: 'SEGMENTATION_BANNER_DATA_RESET',
  },
);
export const LIVE_ORDER_STATUS = createRequestActionTypes('LIVE_ORDER_STATUS', ['RESET']);

// Content blocks
export const CART_COUPONS_REQUEST = createRequestActionTypes('CART_COUPONS_REQUEST', ['RESET'], {
  RESET: 'CART_COUPONS_DATA_RESET',
});

// Search and listing
export const CHAT_GPT_QUERY_REQUEST = createRequestActionTypes('CHAT_GPT_QUERY_REQUEST');
export const SMART_SEARCH_QUESTIONNAIRE_REQUEST = createRequestActionTypes(
  'SMART_SEARCH_QUESTIONNAIRE_REQUEST',
);
/**
 * `NORESULTS` is written "NO_RESULTS" in its text, with an underscore that the member's name
 * lacks. It is a type of its own, so code that only handles `FULFILLED` and `REJECTED` doesn't
 * notice an empty result announced this way.
 */
export const CHAT_GPT_UNBXD_REQUEST = createRequestActionTypes(
  'CHAT_GPT_UNBXD_REQUEST',
  ['RESET', 'NORESULTS', 'SEARCH_QUERY', 'SELECTEDGENDER', 'GENDERGROUPS'],
  { NORESULTS: 'CHAT_GPT_UNBXD_REQUEST_NO_RESULTS' },
);
export const UNBXD_LISTING_REQUEST = createRequestActionTypes('UNBXD_LISTING_REQUEST', ['MORE', 'RESET']);
/**
 * Every member has an explicit text, since all of them drop "_REQUEST" from the name: `RESET` is
 * "UNBXD_CATEGORY_DATA_RESET". If you add a member without a text in the last argument, it gets
 * the default instead and won't match this style.
 */
export const UNBXD_CATEGORY_DATA_REQUEST = createRequestActionTypes(
  'UNBXD_CATEGORY_DATA_REQUEST',
  ['RESET'],
  {
    INIT: 'UNBXD_CATEGORY_DATA_INIT',
    START: 'UNBXD_CATEGORY_DATA_START',
    REJECTED: 'UNBXD_CATEGORY_DATA_REJECTED',
    FULFILLED: 'UNBXD_CATEGORY_DATA_FULFILLED',
    RESET: 'UNBXD_CATEGORY_DATA_RESET',
  },
);
/**
 * The texts start with "GET_", which the constant's name lacks, and `FULFILLED` alone starts with
 * "GETUNBXD", without the underscore. A filter on the prefix "GET_UNBXD_AUTO_SUGGESTIONS" would
 * therefore see the start of a request but miss its success.
 */
export const UNBXD_AUTO_SUGGESTIONS = createRequestActionTypes('UNBXD_AUTO_SUGGESTIONS', [], {
  INIT: 'GET_UNBXD_AUTO_SUGGESTIONS_INIT',
  START: 'GET_UNBXD_AUTO_SUGGESTIONS_START',
  REJECTED: 'GET_UNBXD_AUTO_SUGGESTIONS_REJECTED',
  FULFILLED: 'GETUNBXD_AUTO_SUGGESTIONS_FULFILLED',
});
export const UNBXD_TOP_SEARCHES = createRequestActionTypes('UNBXD_TOP_SEARCHES');
export const EMPTY_SEARCH_PAGE_REQUEST = createRequestActionTypes('EMPTY_SEARCH_PAGE_REQUEST');
/**
 * Shares the name "POPUP" with `SIGNIN_SIGNUP`, so a new member here must not have a name that is
 * already in that list.
 */
export const SEARCH_DIALOG = createActionTypes('POPUP', ['TOGGLE_SEARCH_DIALOG']);
/**
 * Despite the ending of its name, this has just the two listed members and not the usual four of a
 * request. Nothing here announces a success or a failure.
 */
export const FILTER_REQUEST = createActionTypes('FILTER_REQUEST', ['INIT', 'ADD']);

// Product page
export const PRODUCT_PAGE_REQUEST = createRequestActionTypes('PRODUCT_PAGE_REQUEST', [
  'FULFILLED_MORE',
  'SCROLLTO',
]);
export const NOTIFY_ME_REQUEST = createRequestActionTypes('NOTIFY_ME_REQUEST');
export const SHIPPING_RETURN_REQUEST = createRequestActionTypes('SHIPPING_RETURN_REQUEST');
export const GET_VARIANT = createRequestActionTypes('GET_VARIANT');
export const SIZE_GUIDE = createRequestActionTypes('SIZE_GUIDE');
export const BRAND_SIZE_INFO_REQUEST = createRequestActionTypes('BRAND_SIZE_INFO_REQUEST', ['RESET']);
export const YOU_MAY_ALSO_LIKE_REQUEST = createRequestActionTypes('YOU_MAY_ALSO_LIKE_REQUEST');
export const CUSTOMERS_ALSO_VIEWED_REQUEST = createRequestActionTypes('CUSTOMERS_ALSO_VIEWED_REQUEST');
/**
 * The two zoom members have explicit texts with "ZOOMPAGE" as one word, whereas the member names
 * have "ZOOM_PAGE". The open and close pairs for the size and for `NOTIFYME` keep the default.
 */
export const PRODUCT_FORM_SELECT = createActionTypes(
  'PRODUCT_FORM_SELECT',
  [
    'COLOR',
    'SIZE',
    'QTY',
    'ADD_TO_CART',
    'OPEN_SIZE',
    'CLOSE_SIZE',
    'NOTIFYME_OPEN',
    'NOTIFYME_CLOSE',
    'ZOOM_PAGE_OPEN',
    'ZOOM_PAGE_CLOSE',
  ],
  {
    ZOOM_PAGE_OPEN: 'PRODUCT_FORM_SELECT_ZOOMPAGE_OPEN',
    ZOOM_PAGE_CLOSE: 'PRODUCT_FORM_SELECT_ZOOMPAGE_CLOSE',
  },
);
/**
 * The texts are short and don't name the product page: `PRODUCT_DETAIL_CLOSE` is "CLOSE" and
 * `PRODUCT_DETAIL_INIT` is "INIT". Every reducer in a Redux store gets every action, so no other
 * group may use these words as a type. The test of this module finds such a clash only among the
 * exports here, not in the lists kept elsewhere.
 */
export const PRODUCT_DETAIL = {
  PRODUCT_OVERVIEW_OPEN: 'OPEN_OVERVIEW',
  PRODUCT_REVIEW_OPEN: 'OPEN_REVIEW',
  PRODUCT_REVIEW_CLOSE: 'CLOSE_REVIEW',
  PRODUCT_FEATURE_OPEN: 'OPEN_FEATURE',
  PRODUCT_DIMENSION_OPEN: 'OPEN_DIMENSION',
  PRODUCT_STYLENOTE_OPEN: 'OPEN_STYLENOTE',
  PRODUCT_DETAIL_CLOSE: 'CLOSE',
  PRODUCT_DETAIL_INIT: 'INIT',
} as const;
export const QUICK_VIEW = createActionTypes('QUICK_VIEW', [
  'SELECTCOLOR',
  'SELECTSIZE',
  'SUBMITTED',
  'SELECTPRODUCT',
  'DESELECTPRODUCT',
  'INIT',
]);
export const COLOR_AUTO_SCROLL = createActionTypes('COLOR_AUTO_SCROLL', ['INIT', 'START']);
/**
 * A plain group without `INIT` and `START`, so there is no type here for a request that is under
 * way.
 */
export const SOCIAL_PROOF_REQUEST = createActionTypes('SOCIAL_PROOF_REQUEST', [
  'FULFILLED',
  'REJECTED',
  'RESET',
]);
/**
 * In this and the next two groups the members are just `SHOW` and `HIDE`, and the text says what
 * is shown. The text needn't repeat the constant's name: this one is about "WRITE_REVIEW_FORM".
 */
export const REVIEW_MODAL = { SHOW: 'SHOW_WRITE_REVIEW_FORM', HIDE: 'HIDE_WRITE_REVIEW_FORM' } as const;
export const STL_SIZE_MODAL = { SHOW: 'SHOW_STL_SIZE_MODAL', HIDE: 'HIDE_STL_SIZE_MODAL' } as const;
export const GO_TO_BASKET_TEXT = { SHOW: 'SHOW_GO_TO_BASKET_TEXT', HIDE: 'HIDE_GO_TO_BASKET_TEXT' } as const;
/**
 * `GIFT_CARD_RESEND_SUCCESS_MODAL` is this very object under a second name. A member added here
 * appears there too, and the test then fails until the new pair is in its list of shared types.
 */
export const GIFT_CARD_RECEIVER_DETAILS_MODAL = {
  SHOW: 'SHOW_GIFT_CARD_MODAL',
  HIDE: 'HIDE_GIFT_CARD_MODAL',
} as const;

// Offers, prices and delivery on the product page
export const NEAR_BY_STORES = createRequestActionTypes('NEAR_BY_STORES');
export const EMI_PLAN_REQUEST = createRequestActionTypes('EMI_PLAN_REQUEST');
/**
 * The text of `INIT` has no underscore before "INIT", unlike the other members, which keep the
 * default. Watchers must take it from the constant.
 */
export const PROMOTION_OFFER = createRequestActionTypes(
  'PROMOTION_OFFER',
  ['RESET', 'SET_PREVIOUS_PID_AND_USER'],
  {
    INIT: 'PROMOTION_OFFERINIT',
  },
);
/**
 * `SET_PREVIOUS_PID_AND_USER` has an explicit text that starts with "PRICE_PROMOTION_OFFER.",
 * which is neither this group's name nor that of `PROMOTION_OFFER`. The member of the same name in
 * `PROMOTION_OFFER` is another type, so each of the two has to be dispatched for its own request.
 */
export const GET_PRICE_PROMOTION = createRequestActionTypes(
  'GET_PRICE_PROMOTION',
  ['SET_PREVIOUS_PID_AND_USER'],
  {
    SET_PREVIOUS_PID_AND_USER: 'PRICE_PROMOTION_OFFER.SET_PREVIOUS_PID_AND_USER',
  },
);
export const BANK_OFFER_TNC = createRequestActionTypes('BANK_OFFER_TNC');

// Reviews and recommendations
export const REVIEW_REQUEST = createRequestActionTypes('REVIEW_REQUEST');
export const REVIEW_USEFULL_REQUEST = createRequestActionTypes('REVIEW_USEFULL_REQUEST');
export const WRITE_REVIEW_REQUEST = createRequestActionTypes('WRITE_REVIEW_REQUEST');
export const AUDIO_VIDEO_FEATURE = createRequestActionTypes('AUDIO_VIDEO_FEATURE');
export const AUDIO_VIDEO_TIME_SLOT = createRequestActionTypes('AUDIO_VIDEO_TIME_SLOT');
export const AUDIO_VIDEO_APPOINTMENT = createRequestActionTypes('AUDIO_VIDEO_APPOINTMENT');
/**
 * Two extra members separate the results by their source, Algolia or Unbxd, beside the general
 * `FULFILLED`. Their texts put an underscore before "FULFILLED", which the member names don't
 * have.
 */
export const COMPLETE_COLLECTION_REQUEST = createRequestActionTypes(
  'COMPLETE_COLLECTION_REQUEST',
  ['ALGOLIAFULFILLED', 'UNBXDFULFILLED', 'SET_PREVIOUS_PID'],
  {
    ALGOLIAFULFILLED: 'COMPLETE_COLLECTION_REQUEST_ALGOLIA_FULFILLED',
    UNBXDFULFILLED: 'COMPLETE_COLLECTION_REQUEST_UNBXD_FULFILLED',
  },
);
/**
 * `ALGOLIAFULFILLED` is spelled with the extra underscore in its text, as in
 * `COMPLETE_COLLECTION_REQUEST`. In `DEPARTMENT_PAGE_REQUEST` the member of that name has no
 * explicit text, so the spelling isn't the same everywhere.
 */
export const RECENTLY_VIEWED_REQUEST = createRequestActionTypes(
  'RECENTLY_VIEWED_REQUEST',
  ['ALGOLIAFULFILLED'],
  {
    ALGOLIAFULFILLED: 'RECENTLY_VIEWED_REQUEST_ALGOLIA_FULFILLED',
  },
);
/**
 * The three extra members are successes with a type of their own. A reducer that handles
 * `FULFILLED` isn't run for them, although their names begin with the same word, so each needs its
 * own case.
 */
export const UNBXD_RECOMMENDATIONS_REQUEST = createRequestActionTypes('UNBXD_RECOMMENDATIONS_REQUEST', [
  'FULFILLED_RECENTLY_VIEWED',
  'FULFILLED_CATEGORY',
  'FULFILLED_HOME',
]);

// Basket. "RESET" is in both groups, because it empties the cart and the number of products in the header.
export const HEADER_CART_REQUEST = createRequestActionTypes(
  'HEADER_CART_REQUEST',
  ['FULFILLED_AFTER_CART', 'RESET'],
  {
    RESET: 'RESET',
  },
);
/**
 * The test expects `RESET` here and in `HEADER_CART_REQUEST` to be equal. If only one of the texts
 * changed, a single dispatch would no longer reach both.
 */
export const CART = createRequestActionTypes('CART', ['RESET'], { RESET: 'RESET' });
export const CREATE_CART_REQUEST = createRequestActionTypes('CREATE_CART_REQUEST');
export const PREBASKET_PAGE_REQUEST = createRequestActionTypes('PREBASKET_PAGE_REQUEST');
export const ADD_BASKET = createRequestActionTypes('ADD_BASKET', ['INITSTATE']);
/**
 * A plain string, which is used directly as the type. It has no members such as `START`.
 */
export const CART_ABANDON_ONCE_PER_SESSION = 'CART_ABANDON_ONCE_PER_SESSION';

// Checkout and payment
export const ADD_NEW_ADDRESS = createRequestActionTypes('ADD_NEW_ADDRESS');
export const FETCH_BIN_BASED_OFFER = createRequestActionTypes('FETCH_BIN_BASED_OFFER');
export const VALIDATE_VPA_REQUEST = createRequestActionTypes('VALIDATE_VPA_REQUEST');
export const FETCH_UPI_INTENT_APPS_REQUEST = createRequestActionTypes('FETCH_UPI_INTENT_APPS_REQUEST');

// Account and favourites
export const GIFT_CARD_BALANCE_CHECK = createRequestActionTypes('GIFT_CARD_BALANCE_CHECK', ['RESET'], {
  RESET: 'GIFT_CARD_BALANCE_CHECK.RESET',
});
export const UPDATE_PROFILE = createRequestActionTypes('UPDATE_PROFILE', ['RESET']);
export const GET_PROFILE = createRequestActionTypes('GET_PROFILE');
export const ORDER_DETAILS_PAGE_REQUEST = createRequestActionTypes('ORDER_DETAILS_PAGE_REQUEST');
export const ORDERS_PAGE_REQUEST = createRequestActionTypes('ORDERS_PAGE_REQUEST');
export const CANCEL_RETURN_ORDER_REQUEST = createRequestActionTypes('CANCEL_RETURN_ORDER_REQUEST');
export const CANCEL_RETURN_CHARGES_REQUEST = createRequestActionTypes('CANCEL_RETURN_CHARGES_REQUEST');
/**
 * Separate from `CANCEL_RETURN_CHARGES_REQUEST`: the request's types concern loading the charges,
 * and these two concern the dialog, so a finished request doesn't open it by its type alone.
 */
export const CANCEL_RETURN_CHARGES_MODAL = {
  SHOW: 'SHOW_CANCEL_RETURN_CHARGES',
  HIDE: 'HIDE_CANCEL_RETURN_CHARGES',
} as const;
export const CREATE_EXCHANGE_REQUEST = createRequestActionTypes('CREATE_EXCHANGE_REQUEST');
export const GET_VARIANT_LIST_REQUEST = createRequestActionTypes('GET_VARIANT_LIST_REQUEST');
export const GIFT_CARD_RESEND_REQUEST = createRequestActionTypes('GIFT_CARD_RESEND_REQUEST');
/**
 * Has the same action types as `GIFT_CARD_RECEIVER_DETAILS_MODAL`, so the two dialogs are shown and hidden together.
 */
export const GIFT_CARD_RESEND_SUCCESS_MODAL = GIFT_CARD_RECEIVER_DETAILS_MODAL;
export const MY_ACCOUNT_MENU_REQUEST = createRequestActionTypes('MY_ACCOUNT_MENU_REQUEST');
export const GET_MY_CREDIT_WALLET_BALANCE_REQUEST = createRequestActionTypes(
  'GET_MY_CREDIT_WALLET_BALANCE_REQUEST',
);
export const SUBSCRIBE_MAIL_REQUEST = createRequestActionTypes('SUBSCRIBE_MAIL_REQUEST');
export const USER_FAV_REQUEST = createRequestActionTypes('USER_FAV_REQUEST');
export const FAV_REQUEST = createRequestActionTypes('FAV_REQUEST');
/**
 * The member's name stands in the middle of the text, "FAVOURITE_SIZE_SELECT", and not at its end.
 */
export const FAVOURITE_SELECT = { SIZE: 'FAVOURITE_SIZE_SELECT' } as const;
/**
 * The constants from here to the end of the section are single strings that share a beginning.
 * Compare them whole: "OFFLINE_TO_ONLINE_" also begins the types for the order data and for the
 * selected order, which have their own clear actions. `OFFLINE_TO_ONLINE_CLEAR` therefore matches
 * neither of those.
 */
export const OFFLINE_TO_ONLINE_START = 'OFFLINE_TO_ONLINE_START';
export const OFFLINE_TO_ONLINE_FULFILLED = 'OFFLINE_TO_ONLINE_FULFILLED';
export const OFFLINE_TO_ONLINE_REJECTED = 'OFFLINE_TO_ONLINE_REJECTED';
export const OFFLINE_TO_ONLINE_CLEAR = 'OFFLINE_TO_ONLINE_CLEAR';
export const OFFLINE_TO_ONLINE_SHOW_PROCESSING_LOADER = 'OFFLINE_TO_ONLINE_SHOW_PROCESSING_LOADER';
export const OFFLINE_TO_ONLINE_HIDE_PROCESSING_LOADER = 'OFFLINE_TO_ONLINE_HIDE_PROCESSING_LOADER';
export const OFFLINE_TO_ONLINE_ORDER_DATA_FULFILLED = 'OFFLINE_TO_ONLINE_ORDER_DATA_FULFILLED';
export const OFFLINE_TO_ONLINE_ORDER_DATA_REJECTED = 'OFFLINE_TO_ONLINE_ORDER_DATA_REJECTED';
export const OFFLINE_TO_ONLINE_ORDER_DATA_CLEAR = 'OFFLINE_TO_ONLINE_ORDER_DATA_CLEAR';
export const OFFLINE_TO_ONLINE_USER_SELECTED_ORDER = 'OFFLINE_TO_ONLINE_USER_SELECTED_ORDER';
export const OFFLINE_TO_ONLINE_CLEAR_USER_SELECTED_ORDER = 'OFFLINE_TO_ONLINE_CLEAR_USER_SELECTED_ORDER';

// Loyalty and membership
export const LANDING_PAGE_REQUEST = createRequestActionTypes('LANDING_PAGE_REQUEST', ['RESET']);
export const MEMBERSHIP_PROFILE = createRequestActionTypes('MEMBERSHIP_PROFILE');
export const MEMBERSHIP_INFO = createRequestActionTypes('MEMBERSHIP_INFO');
export const ADD_MEMBERSHIP = 'ADD_MEMBERSHIP';
export const CHECK_MEMBERSHIP_EXIST = createRequestActionTypes('CHECK_MEMBERSHIP_EXIST');
export const OFFLINE_COUPONS = createRequestActionTypes('OFFLINE_COUPONS');
export const GET_RELATIONSHIPS = createRequestActionTypes('GET_RELATIONSHIPS');
export const GET_MEMBERSHIP_STATIC_TEXT = createRequestActionTypes('GET_MEMBERSHIP_STATIC_TEXT');
/**
 * The texts speak of a "PAGE" although the constant is called a modal. They are unrelated to the
 * types of the request `MEMBERSHIP_INFO`.
 */
export const MEMBERSHIP_INFO_MODAL = {
  SHOW: 'SHOW_MEMBERSHIP_INFO_PAGE',
  HIDE: 'HIDE_MEMBERSHIP_INFO_PAGE',
} as const;

// In the store
export const EXTRA_CARRY_BAG = createRequestActionTypes('EXTRA_CARRY_BAG', [], {
  INIT: 'EXTRA_CARRY_BAG.INIT',
  START: 'EXTRA_CARRY_BAG.START',
  REJECTED: 'EXTRA_CARRY_BAG.REJECTED',
  FULFILLED: 'EXTRA_CARRY_BAG.FULFILLED',
});
/**
 * `RESET` keeps its default text here, so it differs from the bare "RESET" that empties the cart.
 * A group joins that shared reset only by giving the text explicitly.
 */
export const GET_PRODUCT_CODE = createRequestActionTypes('GET_PRODUCT_CODE', ['RESET']);
