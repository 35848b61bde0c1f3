/** Defines which parameters are reported to analytics with each event. `index.ts` reports the events. */

type EventDetail =
  | 'pageName'
  | 'pageType'
  | 'signinStatus'
  | 'departmentPage'
  | 'bannerName'
  | 'bannerPosition'
  | 'bannerImpressionCount'
  | 'filterName'
  | 'filterValue'
  | 'sortName'
  | 'productName'
  | 'productId'
  | 'productColor'
  | 'productSize'
  | 'productCatogory'
  | 'productCategory'
  | 'productBrand'
  | 'productPosition'
  | 'productPrice'
  | 'productDiscount'
  | 'productQuantity'
  | 'zeroSearchResult'
  | 'changedSize'
  | 'changedColor';

/** All fields that a caller can pass for an event. The event's definition decides which of them are reported. */
export interface AnalyticsEventData extends Partial<Record<EventDetail, string | number>> {
  /**
   * Serves as the event's name if the definition has null there. It is also available as the
   * parameter `event`: `selfCheckoutEvent` is sent as "missingSizes" with `event` set to, for
   * example, "scan".
   */
  eventName?: string;
  /**
   * Has no effect for events whose definition fixes `event_category`, such as `productFilter`.
   */
  eventCategory?: string;
  eventAction?: string;
  eventLabel?: string | number;
  /**
   * Is reported only with definitions that list `event_value`.
   */
  eventValue?: string | number;
}

/** Converts the fields to the parameters of analytics, which has other names for some of them. Adds the device's id. */
export const toAnalyticsParameters = (data: AnalyticsEventData, deviceId: string) => ({
  ...data,
  clientID: deviceId,
  event: data.eventName,
  event_category: data.eventCategory,
  event_action: data.eventAction,
  event_label: data.eventLabel,
  event_value: data.eventValue,
});
/**
 * Derived from the function's result, so a misspelt parameter in a definition doesn't compile. A
 * new parameter must first be added to `EventDetail` or to `toAnalyticsParameters`.
 */
type ParameterName = keyof ReturnType<typeof toAnalyticsParameters>;

/** The name of an event, its parameters from the caller, and its parameters that are always the same. */
export type EventDefinition = readonly [
  /** If null, the caller passes the name as `eventName`. */
  name: string | null,
  parameterNames: readonly ParameterName[],
  fixedParameters?: Readonly<Partial<Record<ParameterName, string>>>,
];

/**
 * This list and the next two build on each other, so a name added here also reaches the events
 * that use the longer ones. `as const` keeps the exact names, which the check against
 * `ParameterName` needs.
 */
const ACTION_PARAMETERS = ['event_category', 'event_action'] as const;
const LABEL_PARAMETERS = [...ACTION_PARAMETERS, 'event_label'] as const;
const VALUE_PARAMETERS = [...LABEL_PARAMETERS, 'event_value'] as const;
/**
 * `productCatogory` and `productCategory` are separate fields. Events with this list report the
 * first, while the size and colour changes on the product page report the second, so the caller
 * has to fill the one that its event lists.
 */
const PRODUCT_PARAMETERS = [
  'productName',
  'productId',
  'productColor',
  'productSize',
  'productCatogory',
  'productBrand',
  'productPosition',
  'productPrice',
  'productDiscount',
] as const;

/**
 * The key is what the caller passes, and the first element is the name that analytics receives.
 * Several keys can share a name: `productFilter` and `applyInlineFilterClick` are both sent as
 * "productFilter" and differ in their fixed category. Listing a parameter matters even if callers
 * leave it out, because it is then sent as an empty text, whereas a field that isn't listed is
 * dropped. `satisfies` checks the entries but keeps the exact keys in the type.
 */
export const EVENT_DEFINITIONS = {
  goToBasketClick: ['viewBasket', ['event_action', 'pageName']],
  basketClicked: ['basketClicked', ['clientID', 'event_category', 'productQuantity', 'signinStatus']],
  favIconClicked: ['favIconClicked', ['clientID', ...ACTION_PARAMETERS, 'signinStatus']],
  modularBlockCampaigns: [
    'internalCampaigns',
    [
      'event_action',
      'event_label',
      'bannerName',
      'bannerPosition',
      'departmentPage',
      'bannerImpressionCount',
    ],
  ],
  productFilter: [
    'productFilter',
    ['event_action', 'event_label', 'filterName', 'filterValue'],
    { event_category: 'PLP Filter' },
  ],
  productSort: ['productSort', ['event_action', 'sortName']],
  productClickPLP: ['productPLP', ['event_action', ...PRODUCT_PARAMETERS, 'zeroSearchResult']],
  addRemoveFav: ['Account', ['event_action', 'event_label', 'pageName']],
  addRemoveFavPdp: ['productPDP', ['event_action', 'event_label', ...PRODUCT_PARAMETERS, 'pageType']],
  Review: ['Review', ['event_action', 'event_label', 'productName']],
  productPDPSizeChange: [
    'productPDP',
    ['event_action', 'event_label', 'changedSize', 'productName', 'productCategory', 'pageType'],
  ],
  productPDPColorChange: [
    'productPDP',
    [...LABEL_PARAMETERS, 'changedColor', 'productName', 'productCategory', 'signinStatus'],
  ],
  productPDPSizeGuideClick: ['productPDP', ['event_action', 'productName']],
  productPDPRailsClick: ['recommendationClick', VALUE_PARAMETERS],
  myAccount: [
    'my_account_page',
    ['event_label'],
    { event_category: 'my account', event_action: 'itemclicked' },
  ],
  allColorsClick: ['allColorsClick', LABEL_PARAMETERS],
  variantChangeClick: ['variantChangeClick', LABEL_PARAMETERS],
  furnitureTrialEvent: ['furnitureTrialEvent', LABEL_PARAMETERS],
  smartSearch: ['smartSearch', LABEL_PARAMETERS],
  uberHomePageEvent: ['uberHomepage', VALUE_PARAMETERS],
  missingSizeEvent: ['missingSizes', LABEL_PARAMETERS],
  selfCheckoutEvent: ['missingSizes', ['event', ...LABEL_PARAMETERS]],
  stlClickEvent: ['STL_widget_click', ACTION_PARAMETERS],
  stlAddToCartClick: ['STL_Add_to_cart', ACTION_PARAMETERS],
  applyInlineFilterClick: [
    'productFilter',
    ['event_action', 'event_label'],
    { event_category: 'Inline filter' },
  ],
  PDP_header: ['PDP_header', LABEL_PARAMETERS],
  UHPDepartmentsClick: ['uberHomepage', LABEL_PARAMETERS],
  SubscriptionItemAddedToBasket: [null, LABEL_PARAMETERS],
  SubscriptionItemAddedToBasketWithLable: [null, LABEL_PARAMETERS],
  MembershipLoginPopup: [null, ACTION_PARAMETERS],
  BestPricePromotion: ['promotion_clicked', ACTION_PARAMETERS],
  BestPricePromotionWithLabel: ['promotion_clicked', LABEL_PARAMETERS],
  notification_icon_clicked: [null, ACTION_PARAMETERS],
} as const satisfies Readonly<Record<string, EventDefinition>>;

/**
 * The parameter is named like the analytics field because it becomes the key of the fixed
 * parameters below. Only `event_value` is accepted as an extra parameter.
 */
const createSearchEvent = (event_action: string, ...extraParameters: 'event_value'[]): EventDefinition => {
  // All search events share this name, so `event_action` has to tell the steps apart.
  const name = 'searchQuerySuggestion';
  // For `topSearchClick` this gives `event_label` and `event_value`, for `searchIconClick` only
  // `event_label`.
  const parameterNames = ['event_label', ...extraParameters] as const;
  // Since the action is fixed and not among the names above, the caller needn't pass one.
  const fixedParameters = { event_action };
  return [name, parameterNames, fixedParameters];
};

/**
 * Only the entries with 'event_value' report the caller's value: with `eventValue: 2`,
 * `topSearchClick` sends 2 and `searchIconClick` sends no value. The three entries with the action
 * "Recent Searches" have equal definitions, so in analytics only the label can distinguish them.
 */
export const SEARCH_EVENT_DEFINITIONS = {
  searchIconClick: createSearchEvent('Search page opened'),
  addTosearchFromsuggesion: createSearchEvent('Search query - Auto complete clicked', 'event_value'),
  addTosearchFromRecent: createSearchEvent('Search query - Recent Searches clicked', 'event_value'),
  searchSubmit: createSearchEvent('Search query - Search button/Enter clicked'),
  topSearchClick: createSearchEvent('Popular searches', 'event_value'),
  clearAllRecentSearchs: createSearchEvent('Recent Searches'),
  deleteRecentSearch: createSearchEvent('Recent Searches'),
  addFromRecentSearch: createSearchEvent('Recent Searches'),
  addFromResultsSearch: createSearchEvent('Search query'),
  recentlyViewedClicked: createSearchEvent('Recently Viewed Clicked'),
};
