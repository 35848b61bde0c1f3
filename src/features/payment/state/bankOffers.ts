/** Discounts that banks give for their cards: the available offers, and the one that the cart has. */

import { BANK_OFFER_TNC, FETCH_BIN_BASED_OFFER } from '@/config/actionTypes';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';
import {
  RESET_BANK_OFFER_ON_INCORRECT_NEW_OR_FRESH_CARD_FORM_STATE,
  RESET_USER_CART_ON_CHANGE_OF_ADD_NEW_CARD_VIEW,
  WATCH_APPLY_BANK_OFFER_FOR_NEW_CARD_REQUEST,
  WATCH_APPLY_BANK_OFFER_FOR_SAVED_CARD_REQUEST,
} from './actionTypes';

export interface BankOfferRecord {
  offerKey?: string;
  title?: string;
  description?: string;
  bankName?: string;
  endDate?: string;
  browseUrl?: string;
}

export const fetchBinBasedOfferReducer = createRequestSlice<BankOfferRecord[]>(FETCH_BIN_BASED_OFFER, {
  emptyData: [],
  // Keeps the old offers while the payment page loads them again, and if that fails. Otherwise, the page would jump.
  keepDataOn: ['INIT', 'REJECTED'],
});
export const {
  init: bankOffersInit,
  start: bankOffersRequest,
  success: bankOffersSuccess,
  failure: bankOffersFailure,
} = createRequestActions<object, BankOfferRecord[]>(FETCH_BIN_BASED_OFFER);

export const bankOffers = {
  init: bankOffersInit,
  start: bankOffersRequest,
  read: (state: RootState) => state.fetchBinBasedOfferReducer,
};
export const getBankOffers = (state: RootState) => state.fetchBinBasedOfferReducer.data;

export interface BankOfferTermsQuery {
  offerKey: string;
  cookies?: Record<string, string>;
}

export const bankOfferTnCReducer = createRequestSlice<object>(BANK_OFFER_TNC);
export const {
  init: bankOfferTermsInit,
  start: bankOfferTermsRequest,
  success: bankOfferTermsSuccess,
  failure: bankOfferTermsFailure,
} = createRequestActions<BankOfferTermsQuery, object>(BANK_OFFER_TNC);

export interface AppliedBankOffer {
  offerId: string;
  /** Empty if no offer is applied. */
  offerKey: string;
  offerTitle: string;
  offerPercentage: number;
  discount: number;
  discountType: string;
}

export const DEFAULT_APPLIED_BANK_OFFER_INITIAL_REDUX_STATE: AppliedBankOffer = {
  offerId: '',
  offerKey: '',
  offerTitle: '',
  offerPercentage: 0,
  discount: 0,
  discountType: '',
};

export const {
  reducer: appliedBankOfferReducer,
  actions: { setAppliedBankOfferStateAction, resetAppliedBankOfferStateAction },
} = createSliceWithActions(DEFAULT_APPLIED_BANK_OFFER_INITIAL_REDUX_STATE, {
  setAppliedBankOfferStateAction: [
    'SET_BANK_OFFER_STATE',
    (state, offer: Partial<AppliedBankOffer>) => ({ ...state, ...offer }),
  ],
  resetAppliedBankOfferStateAction: [
    'RESET_BANK_OFFER_STATE',
    () => DEFAULT_APPLIED_BANK_OFFER_INITIAL_REDUX_STATE,
  ],
});

/** Request that checks whether a bank has an offer for a card number that the shopper has typed. */
export interface BankOfferCheckRequest {
  amount: number;
  autoApply: true;
  /** `cardToken` is the encoded card number. */
  paymentDetail: { cardToken: string; category: string };
  userDetail: { email: string; phoneNo: string };
}
export interface BankOfferCheckResponse {
  code?: number | string;
  status?: number;
  result?: { isValid?: boolean; offerDetail?: Partial<AppliedBankOffer> };
}

/** Returns the offer that the bank has for the card, or undefined if there is none. */
export function getOfferFromResponse({ code, status, result = {} }: BankOfferCheckResponse) {
  const { offerKey, offerPercentage, discount, discountType } = result.offerDetail ?? {};
  const isSuccessful = Number(code) === 200 && status === 1;
  if (!isSuccessful || result.isValid !== true || !offerKey) return undefined;
  return { offerKey, offerPercentage, discount, discountType };
}

interface SavedCardSelection {
  userSelectedSavedCardId: string;
  /** True if the card is already selected, and only its offer must be updated because the cart's total has changed. */
  refreshSavedCards?: boolean;
  /**
   * Error code to show if the saved cards can't be loaded. If a card is selected, the default code is shown instead.
   */
  errorCode?: string;
  /** If true, a failure to load the saved cards is only logged, because the shopper is reading another message. */
  isQuiet?: boolean;
}
/** Selects a saved card and applies its bank's offer. */
export const applySavedCardOfferAction = (payload: SavedCardSelection) => ({
  type: WATCH_APPLY_BANK_OFFER_FOR_SAVED_CARD_REQUEST,
  payload,
});

/** Applies the offer for a card number that the shopper has typed. `cardNumber` must be complete. */
export const applyBankOfferForNewCardAction = (payload: {
  cardFormType: 'NEW_CARD' | 'FRESH_CARD';
  cardNumber: string;
}) => ({ type: WATCH_APPLY_BANK_OFFER_FOR_NEW_CARD_REQUEST, payload });

/** Removes the offer after the shopper has changed the card number that it was for. */
export const removeBankOfferOfEditedCard = () => ({
  type: RESET_BANK_OFFER_ON_INCORRECT_NEW_OR_FRESH_CARD_FORM_STATE,
  payload: {},
});

/**
 * Opens or closes the form for a new card, and removes the previous card's offer. After a return to the shipping step,
 * only removes the offer.
 */
export const changeCardFormAction = (payload: {
  viewType: 'OPEN_NEW_CARD_FORM' | 'CLOSE_NEW_CARD_FORM' | 'SHIPPING_PAGE';
}) => ({ type: RESET_USER_CART_ON_CHANGE_OF_ADD_NEW_CARD_VIEW, payload });

/** Names under which the web shop uses this code. */
export {
  applySavedCardOfferAction as applyBankOfferForSavedCardAction,
  bankOffersFailure as fetchBinBasedOfferFailure,
  bankOffersInit as fetchBinBasedOfferInit,
  bankOffersRequest as fetchBinBasedOffersList,
  bankOffersSuccess as fetchBinBasedOfferSuccess,
  bankOfferTermsFailure as bankOfferTnCFailure,
  bankOfferTermsInit as bankOfferTnCInit,
  bankOfferTermsRequest as bankOfferTnC,
  bankOfferTermsSuccess as bankOfferTnCSuccess,
  changeCardFormAction as resetUserCartOnChangeOfAddNewCardViewAction,
  getBankOffers as getFetchBinBasedOfferData,
  getOfferFromResponse as getApplyOfferApiRequestObjectForNewCard,
  removeBankOfferOfEditedCard as resetBankOfferOnIncorrectNewOrFreshCardFormStateAction,
};
