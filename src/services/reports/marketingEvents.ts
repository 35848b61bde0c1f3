/** The events that the marketing service gets, with their attributes. */

const PRODUCT_ATTRIBUTES = [
  'mo_date',
  'mo_prod_id',
  'mo_price',
  'mo_currency',
  'mo_prod_name',
  'mo_quantity',
  'image',
  'Stock status',
  'Price status',
  'brand/concept',
  'category_name',
  'mo_category_type',
  'Size',
  'color',
  'URL',
] as const;
/** Attributes that aren't sent if their value is an empty text. All other attributes are then sent as an empty text. */
export const OMITTED_IF_EMPTY: readonly string[] = ['Size', 'color', 'URL'];

/**
 * The attributes of each event. If the payload's field has another name than the attribute, both are given as a pair:
 * `['Attribute', 'field']`.
 */
export const MARKETING_EVENTS = {
  EVENT_CONTENT_VIEW: PRODUCT_ATTRIBUTES,
  EVENT_ADD_TO_CART: PRODUCT_ATTRIBUTES,
  EVENT_REMOVE_FROM_CART: PRODUCT_ATTRIBUTES,
  EVENT_ADD_TO_WISHLIST: PRODUCT_ATTRIBUTES,
  EVENT_REMOVE_FROM_WISHLIST: PRODUCT_ATTRIBUTES,
  EVENT_BASKET_VIEW: [
    'mo_date',
    'Total quantity',
    'Total price',
    'Currency',
    'Product name',
    'Brand',
    'brand/concept',
    'category_name',
    'image',
    'mo_category_type',
  ],
  CLICK_BANNER: [['Banner title', 'title']],
  EVENT_LOGIN: ['Login_Mode', 'Customer_ID', 'Email', 'Mobile Number', 'KVZ ID'],
  MOBILE_LOGGED_IN: ['isCheckoutFlow', 'linkStatus'],
  SKIPPED_LINK_EMAIL: ['isCheckoutFlow'],
  VIEWED_MOBILE_ONBOARDING_COMPLETE: ['isCheckoutFlow', 'linkStatus'],
  EVENT_SHIPPING: [
    'mo_date',
    ['First name', 'mo_firstName'],
    ['city', 'mo_city'],
    ['Add_address', 'mo_address'],
    ['Phone number', 'mo_phoneNo'],
    ['Email', 'mo_email'],
    ['Mode_shipping', 'mo_shippingType'],
    ['Amount', 'mo_amount'],
    ['Currency', 'mo_currency'],
  ],
  EVENT_BILLING: [
    'mo_date',
    ['Payment Mode', 'mo_paymentMode'],
    ['First name', 'mo_firstName'],
    ['Phone number', 'mo_phoneNo'],
    ['Email id', 'mo_email'],
    ['Shipping details', 'mo_address'],
    ['Promocode applied', 'mo_voucherApplied'],
    ['Promocode', 'mo_appliedVoucherCodes'],
    ['Quantity', 'mo_quantity'],
    // The space at the end must stay, because the marketing campaigns use this name.
    ['Total Price ', 'mo_amount'],
    ['Currency', 'mo_currency'],
  ],
  EVENT_PAYMENT_STATUS: [
    'mo_orderId',
    'mo_currency',
    ['mo_revenue', 'mo_amount'],
    ['Payment status', 'mo_paymentStatus'],
    ['Payment Mode', 'mo_paymentMode'],
    ['Shipping mode', 'mo_shippingMode'],
    ['Order_status', 'mo_orderStatus'],
    ['Category_Name', 'mo_categoryNameList'],
    ['mo_category_type', 'mo_categoryCodeList'],
    ['Product Name', 'mo_productNameList'],
    ['mo_prod_id', 'mo_productIdList'],
    ['Order_Address_Pin', 'mo_deliveryPincode'],
    ['Coupon_Code_Applied', 'mo_voucherApplied'],
    ['Coupon_Code_Applied_Value', 'mo_appliedVoucherCodes'],
    ['Coupon_Code_Applied_Amount', 'mo_appliedVoucherAmount'],
  ],
  EVENT_PURCHASE: [
    'mo_orderId',
    'mo_quantity',
    'mo_currency',
    ['mo_revenue', 'mo_amount'],
    ['Order_Placed', 'mo_orderStatus'],
    ['Payment Mode', 'mo_paymentMode'],
    ['Shipping mode', 'mo_shippingMode'],
    ['Concept', 'mo_concept'],
    ['Brellin point', 'mo_kvzPoint'],
    ['Account linked', 'mo_kvzLinkStatus'],
    ['First name', 'mo_firstName'],
    ['Last Name', 'mo_lastName'],
    ['Email', 'mo_email'],
    ['Phone number', 'mo_phoneNo'],
    ['Order_Address_City', 'mo_town'],
    ['Product Name', 'mo_productNameList'],
    ['mo_prod_id', 'mo_productIdList'],
    ['Purchase_Date', 'mo_date'],
    ['Brand', 'mo_brands'],
    ['Coupon_Code_Applied', 'mo_voucherApplied'],
    ['Coupon_Code_Applied_Value', 'mo_appliedVoucherCodes'],
    ['Coupon_Code_Applied_Amount', 'mo_appliedVoucherAmount'],
    ['category_name', 'mo_categoryNameList'],
    ['mo_category_type', 'mo_categoryCodeList'],
  ],
  EVENT_SEARCH: ['mo_search_string', 'mo_concept', 'mo_success'],
  EVENT_CATEGORY_CLICK: ['mo_date', 'mo_category_name', 'mo_category_type'],
  EVENT_MEMBERSHIP_PROFILE_VISIT: ['mo_user_mobile_number', 'mo_date_of_event', 'KVZ_ID', 'mo_user_email'],
} as const;

/**
 * The keys of the table are also the names that `logMoengageEvent` sends, so renaming a key
 * changes what the marketing service receives. A new entry in the table is enough to make its name
 * valid here, for the payload type below and for `FIXED_ATTRIBUTES`.
 */
export type EventName = keyof typeof MARKETING_EVENTS;

/** Attributes with fixed values. Marketing campaigns expect these attributes, but the app has no data for them. */
export const FIXED_ATTRIBUTES: Readonly<Partial<Record<EventName, object>>> = {
  EVENT_PURCHASE: { 'Brellin ID': '' },
};

/**
 * Finds the payload's field for one entry of the table. The pair `['Banner title', 'title']` gives
 * `title`, and the plain entry `'mo_date'` gives itself. For a union of entries, TypeScript
 * applies the condition to each member separately, so lists may mix pairs and plain names. This
 * works because the table is declared `as const`: otherwise the pairs would be ordinary arrays of
 * strings, and the field names would be lost.
 */
type PayloadField<Entry> = Entry extends readonly [string, infer Member extends string]
  ? Member
  : Entry & string;
/**
 * The fields that a caller may give for one event, named as in the payload and not as in the
 * report. `CLICK_BANNER` therefore accepts `title`, not "Banner title", and `EVENT_SHIPPING`
 * accepts `mo_firstName`, not "First name". An object literal with a field that the event doesn't
 * list fails to compile. Each field is optional, and `logMoengageEvent` leaves out attributes
 * without a value, so a forgotten field shows up neither as a type error nor as an error at run
 * time. Lists are allowed because orders report the names, ids and categories of several products
 * in one attribute.
 */
export type MarketingPayload<Name extends EventName> = Partial<
  Record<
    PayloadField<(typeof MARKETING_EVENTS)[Name][number]>,
    string | number | boolean | readonly (string | number)[]
  >
>;
