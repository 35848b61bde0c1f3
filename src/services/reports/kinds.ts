/** What each kind of event tells the app-analytics service. Its reader stands in `index.ts`. */

type Detail =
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

/** What a caller knows of an event. Each kind takes its part of it. */
export interface AnalyticsEventData extends Partial<Record<Detail, string | number>> {
  /**
   * This is also copied to `event`. `selfCheckoutEvent` lists that parameter, so its name travels
   * among its parameters too.
   */
  eventName?: string;
  eventCategory?: string;
  eventAction?: string;
  /**
   * Labels and values may be numbers, and `parametersOf` copies them without turning them into
   * texts.
   */
  eventLabel?: string | number;
  eventValue?: string | number;
}

/** The service's own names for the members above, and the device's id. */
export const parametersOf = (data: AnalyticsEventData, id: string) => ({
  ...data,
  clientID: id,
  event: data.eventName,
  event_category: data.eventCategory,
  event_action: data.eventAction,
  event_label: data.eventLabel,
  event_value: data.eventValue,
});
/**
 * Derived from the result of `parametersOf`, so a kind can list a caller's own member, such as
 * `pageName`, or one of the renamed ones, such as `event_label`. A misspelt parameter in a kind
 * doesn't compile.
 */
type Parameter = keyof ReturnType<typeof parametersOf>;

/** The event's name, null where the caller gives it; what it takes from the caller; what it always says. */
export type EventKind = readonly [
  name: string | null,
  parameters: readonly Parameter[],
  fixed?: Readonly<Partial<Record<Parameter, string>>>,
];

/**
 * The next two lists grow from this one: `LABELLED` has three parameters and `VALUED` four. A
 * change here reaches every kind that uses one of them. `as const` is needed because a plain
 * `string[]` wouldn't fit the parameters of `EventKind`.
 */
const ACTION = ['event_category', 'event_action'] as const;
const LABELLED = [...ACTION, 'event_label'] as const;
const VALUED = [...LABELLED, 'event_value'] as const;
/**
 * Kinds that spread this list take `productCatogory`, whereas the kinds for a changed size or
 * colour take `productCategory`. These are two separate members, so a value given under one
 * doesn't fill the other.
 */
const PRODUCT = [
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
 * `satisfies` checks each entry against `EventKind`, while `as const` keeps the exact keys and
 * names for code that derives types from them. Keys needn't match the reported names, and several
 * kinds may share one: four report as `productPDP`. Where kinds share a name, fixed values can
 * tell them apart, as "PLP Filter" and "Inline filter" do for `productFilter`. A parameter with a
 * fixed value isn't also listed among those taken from the caller.
 */
export const KINDS = {
  goToBasketClick: ['viewBasket', ['event_action', 'pageName']],
  basketClicked: ['basketClicked', ['clientID', 'event_category', 'productQuantity', 'signinStatus']],
  favIconClicked: ['favIconClicked', ['clientID', ...ACTION, 'signinStatus']],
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
  productClickPLP: ['productPLP', ['event_action', ...PRODUCT, 'zeroSearchResult']],
  addRemoveFav: ['Account', ['event_action', 'event_label', 'pageName']],
  addRemoveFavPdp: ['productPDP', ['event_action', 'event_label', ...PRODUCT, 'pageType']],
  Review: ['Review', ['event_action', 'event_label', 'productName']],
  productPDPSizeChange: [
    'productPDP',
    ['event_action', 'event_label', 'changedSize', 'productName', 'productCategory', 'pageType'],
  ],
  productPDPColorChange: [
    'productPDP',
    [...LABELLED, 'changedColor', 'productName', 'productCategory', 'signinStatus'],
  ],
  productPDPSizeGuideClick: ['productPDP', ['event_action', 'productName']],
  productPDPRailsClick: ['recommendationClick', VALUED],
  myAccount: [
    'my_account_page',
    ['event_label'],
    { event_category: 'my account', event_action: 'itemclicked' },
  ],
  allColorsClick: ['allColorsClick', LABELLED],
  variantChangeClick: ['variantChangeClick', LABELLED],
  furnitureTrialEvent: ['furnitureTrialEvent', LABELLED],
  smartSearch: ['smartSearch', LABELLED],
  uberHomePageEvent: ['uberHomepage', VALUED],
  missingSizeEvent: ['missingSizes', LABELLED],
  selfCheckoutEvent: ['missingSizes', ['event', ...LABELLED]],
  stlClickEvent: ['STL_widget_click', ACTION],
  stlAddToCartClick: ['STL_Add_to_cart', ACTION],
  applyInlineFilterClick: [
    'productFilter',
    ['event_action', 'event_label'],
    { event_category: 'Inline filter' },
  ],
  PDP_header: ['PDP_header', LABELLED],
  UHPDepartmentsClick: ['uberHomepage', LABELLED],
  SubscriptionItemAddedToBasket: [null, LABELLED],
  SubscriptionItemAddedToBasketWithLable: [null, LABELLED],
  MembershipLoginPopup: [null, ACTION],
  BestPricePromotion: ['promotion_clicked', ACTION],
  BestPricePromotionWithLabel: ['promotion_clicked', LABELLED],
  notification_icon_clicked: [null, ACTION],
} as const satisfies Readonly<Record<string, EventKind>>;

/**
 * Builds a kind whose action is fixed, so the caller's own `eventAction` isn't among its
 * parameters. The label is part of each step, the value only where it is asked for:
 * `searchStep('Popular searches', 'event_value')` gives the parameters `event_label` and
 * `event_value`, with "Popular searches" as the action.
 */
const searchStep = (event_action: string, ...more: 'event_value'[]): EventKind => [
  'searchQuerySuggestion',
  ['event_label', ...more],
  { event_action },
];

/**
 * Clearing, deleting and choosing recent searches result in equal kinds, so just the caller's
 * label can tell these three apart in the reports.
 */
export const SEARCH_KINDS = {
  searchIconClick: searchStep('Search page opened'),
  addTosearchFromsuggesion: searchStep('Search query - Auto complete clicked', 'event_value'),
  addTosearchFromRecent: searchStep('Search query - Recent Searches clicked', 'event_value'),
  searchSubmit: searchStep('Search query - Search button/Enter clicked'),
  topSearchClick: searchStep('Popular searches', 'event_value'),
  clearAllRecentSearchs: searchStep('Recent Searches'),
  deleteRecentSearch: searchStep('Recent Searches'),
  addFromRecentSearch: searchStep('Recent Searches'),
  addFromResultsSearch: searchStep('Search query'),
  recentlyViewedClicked: searchStep('Recently Viewed Clicked'),
};
