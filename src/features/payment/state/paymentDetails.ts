/** State of the payment: the available payment methods, the selected one, and what the shopper has entered for it. */

import type { SavedAddress } from '@/features/checkout/state/shipping';
import { createSliceWithActions, updateFields } from '@/services/slices/plainSlice';
import type { AppliedBankOffer, BankOfferRecord } from './bankOffers';
import type { CardForm } from './cardForm';
import type { EmiBank } from './emi';
import { PAYMENT_GATEWAY_DETAILS_INITIAL_REDUX_STATE, type PaymentGatewayDetails } from './gateways';
import type { IntentApp } from './upi';

export type PaymentMethod =
  'PAY_BY_CARD' | 'EMI' | 'COD_PAYMENT_MODE' | 'NET_BANKING' | 'WALLET' | 'UPI' | 'QR_CODE' | 'BNPL';

/** Payment mode that the backend allows for this cart, with its limits. */
export interface PaymentMode {
  code?: string;
  enabled?: boolean;
  errMsg?: string;
  /** Highest total of an order that can be paid this way. */
  threshold?: number;
  /** Lowest total of an order that can be paid this way. */
  lowerThreshold?: number;
}

export interface PaymentMethodRecord extends PaymentMode {
  method: PaymentMethod;
  title: string;
  subTitle: string;
  tabIcon: string;
  /** Modes for credit and debit cards. Only set for `PAY_BY_CARD`, which combines them. */
  creditCardData?: PaymentMode;
  debitCardData?: PaymentMode;
}

export interface SavedCardRecord {
  id: string;
  isSecured: boolean;
  cardCategory: string;
  /** Masked card number. */
  cardNumber: string;
  cardType: string;
  customerPaymentId: string;
  debitCard: boolean;
  defaultPayment: boolean;
  subscriptionId: string;
  saved: boolean;
  bankOfferInfo: (BankOfferRecord & Partial<AppliedBankOffer>) | null;
}

/** Data that the shopper has entered for the selected method. Each method uses its own fields. */
export interface PaymentData {
  enablePayNowButton?: boolean;
  placeOrderType?: 'CARD_PAYMENT' | 'NON_CARD_PAYMENT';
  /** "FRESH_CARD" is the form for shoppers without saved cards, "NEW_CARD" the form for all others. */
  selectedCardFormType?: '' | 'SAVED_CARD' | 'NEW_CARD' | 'FRESH_CARD';
  showNewCardForm?: boolean;
  showSavedCardsList?: boolean;
  selectedSavedCardID?: string;
  selectedSavedCardCVV?: string;
  /** Card number. It is stored as soon as it is complete, because the card's bank may give a discount. */
  typedCardNumber?: string;
  formData?: CardForm | null;
  selectedNetBankCode?: string;
  selectedNetBankLabel?: string;
  selectedNetBankVia?: string;
  selectedWalletCode?: string;
  selectedUpiCode?: string;
  selectedPaymentCode?: string;
  isIntentFlow?: boolean;
  isCollectFlow?: boolean;
  selectedIntentApp?: IntentApp;
  selectedQRPaymentCode?: string;
  qrPaymentCode?: string;
  orderCode?: string;
  payLaterType?: string;
  payLaterMobileNumber?: string;
  payLaterTypeError?: boolean | string;
  linkAndPay?: boolean;
  isLinked?: boolean;
  isEligible?: boolean;
  eligibilityFailureReason?: string;
}

/** Initial data of each payment method, when the shopper has just selected it. */
export const DEFAULT_PAYMENT_DATA: Record<PaymentMethod | 'ZERO_COST', PaymentData> = {
  PAY_BY_CARD: {
    enablePayNowButton: false,
    placeOrderType: 'CARD_PAYMENT',
    selectedCardFormType: '',
    showNewCardForm: false,
    showSavedCardsList: true,
    selectedSavedCardID: '',
    selectedSavedCardCVV: '',
    formData: null,
  },
  EMI: { enablePayNowButton: false, placeOrderType: 'CARD_PAYMENT' },
  COD_PAYMENT_MODE: { enablePayNowButton: true, placeOrderType: 'NON_CARD_PAYMENT' },
  NET_BANKING: {
    enablePayNowButton: false,
    placeOrderType: 'NON_CARD_PAYMENT',
    selectedNetBankCode: '',
    selectedNetBankLabel: '',
    selectedNetBankVia: '',
  },
  WALLET: { enablePayNowButton: false, placeOrderType: 'NON_CARD_PAYMENT', selectedWalletCode: '' },
  UPI: { enablePayNowButton: false, placeOrderType: 'NON_CARD_PAYMENT', selectedUpiCode: '' },
  QR_CODE: { enablePayNowButton: false, placeOrderType: 'NON_CARD_PAYMENT', selectedQRPaymentCode: '' },
  BNPL: {
    enablePayNowButton: false,
    placeOrderType: 'NON_CARD_PAYMENT',
    payLaterType: '',
    payLaterMobileNumber: '',
    payLaterTypeError: false,
    linkAndPay: false,
    isLinked: false,
    isEligible: false,
  },
  ZERO_COST: { enablePayNowButton: true, placeOrderType: 'NON_CARD_PAYMENT' },
};

export interface EmiDetails {
  cartEligibility: boolean;
  emiEnabled: boolean;
  /** Lowest total of an order that can be paid in instalments. */
  minimumThreshold: number;
  bankList: EmiBank[];
}

/** The shopper's reward points, and how many they can use for this order. */
export interface LoyaltyInfo {
  isCurrentUserLinked?: boolean;
  isEligibleToBurn?: boolean;
  isEnabled?: boolean;
  currentRedeemedPoints?: number;
  minRedeemablePoints?: number;
  maxRedeemablePoints?: number;
  totalAvailablePoints?: number;
  valuePerPoint?: number;
}

/**
 * Says whether vouchers, credit, gift cards and reward points pay for the whole order, and in which sections of the
 * page the shopper can still change that.
 */
export interface ZeroCostDetails {
  enabled: boolean;
  enableMyCreditsSection: boolean;
  enableKvzPointsSection: boolean;
  enableGiftCardSection: boolean;
}

export const ZERO_COST_INITIAL_REDUX_STATE: ZeroCostDetails = {
  enabled: false,
  enableMyCreditsSection: false,
  enableKvzPointsSection: false,
  enableGiftCardSection: false,
};

export interface PaymentOptionEntry {
  key: string;
  value: string;
  description?: string;
  ctaDescription?: string;
}

/** Company that lets the shopper pay later. */
interface PayLaterMerchant {
  title?: string;
  isLinked?: boolean;
  linkAndPay?: boolean;
  isEligible?: boolean;
  eligibilityFailureReason?: string;
}

export interface PaymentDetails {
  selectedPaymentMethod: PaymentMethod | '';
  /** Backend's name for the selected method, for example "CREDIT_CARD" for any card. */
  selectedPaymentMode: string;
  supportedPaymentMethods: PaymentMethodRecord[];
  paymentData: PaymentData;
  billingAddresses: SavedAddress[];
  codPaymentCost: number;
  cardsList: SavedCardRecord[];
  emiDetails: EmiDetails;
  isCustomFurniture: boolean;
  /** True if the billing details say that a gift card is in the cart. */
  isGiftCard: boolean;
  loyaltyInfo: LoyaltyInfo | null;
  /** Rules for this shopper, for example charges if they often return their orders. */
  fraudProfile: { ruleActions?: { key?: string; value?: { value?: number } }[] } | null;
  supportedWallets: PaymentOptionEntry[] | null;
  netBanking: {
    supportedOnPageBankList: PaymentOptionEntry[];
    supportedDropdownBankList: PaymentOptionEntry[];
  };
  /** Encoded HTML of the bank's page. */
  encodedHtml: string | null;
  zeroCostDetails: ZeroCostDetails;
  clearApplyKvzPointsForm: boolean;
  isBankOfferFeatureEnabled: boolean;
  paymentGatewayDetails: PaymentGatewayDetails;
  bnplEligibilityData: {
    bankCode?: { key: string; value: PayLaterMerchant }[];
    error?: boolean;
    eligibilityFailureReason?: string;
  } | null;

  // The fields below are only set once the billing details have loaded.
  /** ID of the delivery address. It is kept here because each cart response replaces the data of the cart. */
  deliveryAddressId?: string;
  /** True if the cart itself says that it contains a gift card. */
  includesGiftCard?: boolean;
  /** True if a membership is in the cart. */
  subscriptionItemPresent?: boolean;
  signInNumber?: string;
  isAmountAvailableForGiftCardRedemption?: boolean;
}

export const PAYMENT_DETAILS_INITIAL_REDUX_STATE: PaymentDetails = {
  selectedPaymentMethod: '',
  selectedPaymentMode: '',
  supportedPaymentMethods: [],
  paymentData: {},
  billingAddresses: [],
  codPaymentCost: 0,
  cardsList: [],
  emiDetails: { cartEligibility: false, emiEnabled: false, minimumThreshold: 0, bankList: [] },
  isCustomFurniture: false,
  isGiftCard: false,
  loyaltyInfo: null,
  fraudProfile: {},
  supportedWallets: null,
  netBanking: { supportedOnPageBankList: [], supportedDropdownBankList: [] },
  encodedHtml: null,
  zeroCostDetails: ZERO_COST_INITIAL_REDUX_STATE,
  clearApplyKvzPointsForm: false,
  isBankOfferFeatureEnabled: false,
  paymentGatewayDetails: PAYMENT_GATEWAY_DETAILS_INITIAL_REDUX_STATE,
  bnplEligibilityData: null,
};

const updatePaymentData = (details: PaymentDetails, data: PaymentData): PaymentDetails => ({
  ...details,
  paymentData: { ...details.paymentData, ...data },
});

/** Payment data while no card is selected or entered. */
export const EMPTY_CARD: PaymentData = {
  enablePayNowButton: false,
  selectedSavedCardID: '',
  selectedSavedCardCVV: '',
  typedCardNumber: '',
  formData: null,
};

export const {
  reducer: quickCheckoutPaymentDetailsReducer,
  actions: {
    updatePaymentDetailsStateAction,
    updatePaymentDataStateAction,
    updateDetailsInPaymentStep,
    updateDetailsAfterDeduction,
    resetPaymentDetailsStateAction,
    showNewCardFormAction,
    hideNewCardFormAction,
    updateSelectedSavedCardDetails,
    updateSelectedNetBankDetailsAction,
    updatePaymentDataWithPayByCardDataAction,
    updatePaymentDataWithEmiDataAction,
    updatePaymentDataWithCodPaymentModeDataAction,
    updatePaymentDataWithWalletDataAction,
    updatePaymentDataWithUpiDataAction,
    updatePaymentDataWithBnplDataAction,
    updatePaymentDataWithQRCodeDataAction,
    updateEmiBankDetailsAction,
    updateAllBnplMerchantEligibilityDataAction,
    setSavedCards,
    setMustClearPointsForm,
    addEncodedHtmlAction,
    resetEncodedHtmlAction,
  },
} = createSliceWithActions(PAYMENT_DETAILS_INITIAL_REDUX_STATE, {
  updatePaymentDetailsStateAction: [
    'QUICK_CHECKOUT_UPDATE_PAYMENT_DETAILS_STATE',
    updateFields<PaymentDetails>,
  ],
  updatePaymentDataStateAction: ['QUICK_CHECKOUT_UPDATE_PAYMENT_DATA_STATE', updateFields<PaymentDetails>],
  updateDetailsInPaymentStep: [
    'UPDATE_PAYMENT_DETAILS_ON_CHANGE_OF_PAYMENT_MODE',
    updateFields<PaymentDetails>,
  ],
  updateDetailsAfterDeduction: [
    'UPDATE_PAYMENT_DETAILS_ON_CHANGE_OF_NON_PAYMENT_MODE',
    updateFields<PaymentDetails>,
  ],
  resetPaymentDetailsStateAction: [
    'QUICK_CHECKOUT_RESET_PAYMENT_DETAILS_STATE',
    () => PAYMENT_DETAILS_INITIAL_REDUX_STATE,
  ],

  showNewCardFormAction: [
    'QUICK_CHECKOUT_SHOW_NEW_CARD_FORM',
    (details) =>
      updatePaymentData(details, {
        ...EMPTY_CARD,
        selectedCardFormType: 'NEW_CARD',
        showSavedCardsList: true,
        showNewCardForm: true,
      }),
  ],
  hideNewCardFormAction: [
    'QUICK_CHECKOUT_HIDE_NEW_CARD_FORM',
    (details) =>
      updatePaymentData(details, {
        ...EMPTY_CARD,
        selectedCardFormType: 'SAVED_CARD',
        showSavedCardsList: true,
        showNewCardForm: false,
      }),
  ],
  updateSelectedSavedCardDetails: ['QUICK_CHECKOUT_UPDATE_SELECTED_SAVED_CARD_DETAILS', updatePaymentData],
  updateSelectedNetBankDetailsAction: ['QUICK_CHECKOUT_UPDATE_SELECTED_NET_BANK_STATUS', updatePaymentData],
  updatePaymentDataWithPayByCardDataAction: ['UPDATE_PAYMENT_DATA_WITH_PAY_BY_CARD_INFO', updatePaymentData],
  updatePaymentDataWithEmiDataAction: ['UPDATE_PAYMENT_DATA_WITH_EMI_INFO', updatePaymentData],
  updatePaymentDataWithCodPaymentModeDataAction: [
    'UPDATE_PAYMENT_DATA_WITH_COD_PAYMENT_MODE_INFO',
    updatePaymentData,
  ],
  updatePaymentDataWithWalletDataAction: ['UPDATE_PAYMENT_DATA_WITH_WALLET_INFO', updatePaymentData],
  updatePaymentDataWithUpiDataAction: ['UPDATE_PAYMENT_DATA_WITH_UPI_INFO', updatePaymentData],
  updatePaymentDataWithBnplDataAction: ['UPDATE_PAYMENT_DATA_WITH_BNPL_INFO', updatePaymentData],
  updatePaymentDataWithQRCodeDataAction: ['UPDATE_PAYMENT_DATA_WITH_QR_CODE_INFO', updatePaymentData],

  updateEmiBankDetailsAction: [
    'QUICK_CHEKCOUT_ADD_EMI_BANK_DETAILS',
    (details, emi: Partial<EmiDetails>) => ({ ...details, emiDetails: { ...details.emiDetails, ...emi } }),
  ],
  updateAllBnplMerchantEligibilityDataAction: [
    'UPDATE_ALL_BNPL_MERCHANT_ELIGIBILITY_INFO',
    (details, bnplEligibilityData: PaymentDetails['bnplEligibilityData']) => ({
      ...details,
      bnplEligibilityData,
    }),
  ],
  setSavedCards: [
    'REFRESH_SAVED_CARDS_STATE',
    (details, cardsList: SavedCardRecord[]) => ({ ...details, cardsList }),
  ],
  setMustClearPointsForm: [
    'CLEAR_APPLY_KVZ_POINTS_FORM',
    (details, clearApplyKvzPointsForm: boolean) => ({ ...details, clearApplyKvzPointsForm }),
  ],
  addEncodedHtmlAction: [
    'QUICK_CHECKOUT_ADD_ENCODED_HTML',
    (details, encodedHtml: string) => ({ ...details, encodedHtml }),
  ],
  resetEncodedHtmlAction: [
    'QUICK_CHECKOUT_RESET_ENCODED_HTML',
    (details) => ({ ...details, encodedHtml: null }),
  ],
});

/** Names under which the web shop uses this code. */
export {
  setMustClearPointsForm as clearApplyKvzPointsFormAction,
  setSavedCards as refreshSavedCardsAction,
  updateDetailsAfterDeduction as updatePaymentDetailsOnChangeOfNonPaymentModeAction,
  updateDetailsInPaymentStep as updatePaymentDetailsOnChangeOfPaymentModeAction,
};
