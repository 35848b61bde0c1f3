/** The built-in configuration that is the same for all shops. `shopOverrides` contains the differences. */
import { settings } from 'build:settings';
import type { ConceptKey } from '../settings';
import { createQuickCheckoutConfig } from './quickCheckoutPage';
import type { FullConfig } from './types';

export const ACCOUNT_LINKS = [
  { title: 'myaccount', href: '/my-account', text: 'My Account' },
  { title: 'favourites', href: '/my-account/wishlist', text: 'Favourites' },
  { title: 'history', href: '/my-account/orders', text: 'Order History' },
  { title: 'addBook', href: '/my-account/address-book', text: 'My Addresses' },
  { title: 'payment', href: '/my-account/payment-details', text: 'Payment' },
  { title: 'credit', href: '/my-account/my-credit', text: 'My Credit' },
  { title: 'communication', href: '/my-account/getSubscriptions', text: 'Communication' },
  { title: 'review', href: '/my-account/getReviews', text: 'Reviews' },
  { title: 'clickAndCollect', href: '/my-account/clickAndCollect', text: 'Click & Collect' },
  { title: 'loyalty', href: '/my-account/loyalty', text: 'Kelvara Rewards' },
];

export const createFallbackConfig = (concept: ConceptKey): FullConfig => {
  const contacts = settings.contacts[concept];
  // The built-in configuration is the same in all environments, so it always contains the production keys.
  const productionKeys = settings.serviceKeys.prod[concept];
  return {
    // Marks the built-in configuration. The app then tries to load the remote one again.
    configEnv: 'local',
    message: '',
    url: contacts.storePage,
    lastSupportedBuild: '1',
    lastChangedOn: '2024-07-09',
    // Marks a valid configuration.
    config: true,
    // A note for the editors of the configuration. The app doesn't read it.
    env: `uat1 ${concept}`,

    isMobileNumberVerificationEnabled: true,
    deptEnabled: true,
    plpEnabled: true,
    pdpEnabled: true,
    cartPageEnabled: true,
    mergeCartEnabled: false,
    ordersPageEnabled: true,
    isPageSignInUpEnabled: false,
    enableGoToBasket: true,
    newImageUrlDomainName: settings.assetsUrl,
    hideCopyrightText: true,
    enableReactProfilePage: true,
    reactProfilePage: { enableAllInputField: true },
    reactThankYouPage: { enabled: true },
    shopTheLook: { enableToolTip: true },
    login: { enableOTPAutoFill: true },
    imageOptimisationEnabled: { uberHomepage: false },
    myaccount: { links: ACCOUNT_LINKS },
    hPPersonalisation: {
      enablePersonalisation: true,
      typesOfLocationsToenable: { address: true, pincode: true, latlong: true },
    },
    enabledUHPDeptDialogue: false,
    uhpDeptTimerinSec: 10000,
    showMembershipInfoModalOnLogin: false,
    showNewOffersAndDiscounts: false,
    showNewPromoCodeOffer: false,

    algolia: {
      sortBy: [
        { index: 'recent-products', text: 'New Arrivals' },
        { index: 'discount', text: 'Discount' },
        { index: 'price', text: 'Price - Low to High' },
        { index: 'price-revers', text: 'Price - High to Low' },
        { index: 'relevance', text: 'Relevance' },
        { index: 'name', text: 'Alphabetical' },
      ],
    },
    enableUnbxd: true,
    enableUnbxdRecs: true,
    unbxd: {
      keys: { unbxdApiKey: productionKeys.unbxd.ubdAK, unbxdSiteKey: productionKeys.unbxd.ubdSK },
      querySuggestionsCount: { hitsLimit: { phone: 10, desktop: 5 } },
      topSearchesCount: { hitsLimit: { phone: 10, desktop: 10 } },
      hitsPerPage: { phone: 12, desktop: 48 },
      imagePrefix: {
        rectangular_image_prefix: '/cdn-cgi/image/h=739,w=499,q=85,fit=cover/',
        square_image_prefix: '/cdn-cgi/image/h=550,w=550,q=85,fit=cover/',
      },
      unbxdScript: settings.trackerScripts[concept],
      isABEnabled: false,
      unbxd_excluded_facets: [
        'utm_source',
        'utm_medium',
        'utm_campaign',
        'utm_content',
        'utm_term',
        'adgroupid',
        'srsltid',
        'gad_source',
        'gclid',
        'gbraid',
        'gad_campaignid',
      ],
    },
    smartSearch: {
      systemPrompt:
        'You are an assistant that responds always with valid JSON objects with results attribute, and group the results by category Men,women,boys,girls only if user is not specifying gender in query',
      userLeftPrompt: 'Create a list of two-word keywords for eCommerce search for user query',
      userRightPrompt:
        'Group the keywords by relevant gender categories, providing 5 keywords for each gender only if gender is applicable and pass without json attribute',
      enableEntryPoint: true,
    },
    filters: { matchRatethreshold: 0.2, defaultShowThreshold: 4, showMoreThreshold: 10 },

    support: {
      call: { value: contacts.careNumber, text: contacts.careNumber },
      email: contacts.supportEmail,
      help: { link: `${contacts.helpCentre}/support/home`, text: 'Help' },
      returnPolicy: {
        link: `https://${contacts.helpCentre}/support/solutions/folders/${contacts.returnPolicyFolder}`,
        text: 'Return Policy',
      },
      socialMedia: contacts.socialMedia,
      socialMediaLink: contacts.socialMediaLink,
      appDownloadLink: contacts.appStoreLinks,
    },
    google: {
      gmap: { key: productionKeys.google.gmpKy },
      gaTrackingID: productionKeys.google.gaTkgID,
      gtmTrackingID: productionKeys.google.gmTkgID,
    },
    facebook: { appId: productionKeys.f.appId },
    reCaptcha: {
      secretkey: productionKeys.reCaptcha.scrtky,
      siteKey: productionKeys.reCaptcha.stKy,
      loginAttemptLimit: 3,
      forgotPassLimit: 4,
    },

    quickCheckoutPage: createQuickCheckoutConfig(concept),
    selfCheckout: {
      enableSelfCheckout: false,
      enableDepartmentCarouselEntryPoint: false,
      enableSibeBarEntryPoint: false,
      showFreeBagOffer: false,
      enablePaymentViaCreditNotes: false,
      storeDetailsMaxRadius: 0.2,
      showFreebiesMessageOnScannerPage: false,
      freebiesMessageOnScannerPage: 'Note: Freebie offers are only available at the cash counters',
      slotEntryPoint: {
        enabled: false,
        title: 'Shop from our Stores',
        description: 'Skip the long queues inside the store & complete your purchase on your phone',
        position: 4,
      },
      detaggingMetrics: { initialDelay: 5, intervalDelay: 5, maxRetries: 720 },
      enableBinBasedOfferFeatureForInStore: false,
    },
  };
};
