/** Discounts for the cards of certain banks: which there are, and which one the cart has. */

import { BANK_OFFER_TNC, FETCH_BIN_BASED_OFFER } from '@/config/actionTypes';
import { actionSlice } from '@/services/slices/plainSlice';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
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

export const fetchBinBasedOfferReducer = requestSlice<BankOfferRecord[]>(FETCH_BIN_BASED_OFFER, {
  empty: [],
  // Where one pays, the list is read anew: the page keeps its height meanwhile, and where that fails.
  keepDataOn: ['INIT', 'REJECTED'],
});
export const {
  init: fetchBinBasedOfferInit,
  start: fetchBinBasedOffersList,
  success: fetchBinBasedOfferSuccess,
  failure: fetchBinBasedOfferFailure,
} = requestActions<object, BankOfferRecord[]>(FETCH_BIN_BASED_OFFER);

export const bankOffers = {
  init: fetchBinBasedOfferInit,
  start: fetchBinBasedOffersList,
  read: (state: RootState) => state.fetchBinBasedOfferReducer,
};
export const getFetchBinBasedOfferData = (state: RootState) => state.fetchBinBasedOfferReducer.data;

export interface BankOfferTerms {
  offerKey: string;
  cookies?: Record<string, string>;
}

export const bankOfferTnCReducer = requestSlice<object>(BANK_OFFER_TNC);
export const {
  init: bankOfferTnCInit,
  start: bankOfferTnC,
  success: bankOfferTnCSuccess,
  failure: bankOfferTnCFailure,
} = requestActions<BankOfferTerms, object>(BANK_OFFER_TNC);

export interface AppliedBankOffer {
  offerId: string;
  /** Empty: no offer is applied. */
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
} = actionSlice(DEFAULT_APPLIED_BANK_OFFER_INITIAL_REDUX_STATE, {
  setAppliedBankOfferStateAction: [
    'SET_BANK_OFFER_STATE',
    (last, offer: Partial<AppliedBankOffer>) => ({ ...last, ...offer }),
  ],
  resetAppliedBankOfferStateAction: [
    'RESET_BANK_OFFER_STATE',
    () => DEFAULT_APPLIED_BANK_OFFER_INITIAL_REDUX_STATE,
  ],
});

/** Asks whether a card that is typed in has an offer. */
export interface BankOfferQuestion {
  amount: number;
  autoApply: true;
  /** The token is the card's number. */
  paymentDetail: { cardToken: string; category: string };
  userDetail: { email: string; phoneNo: string };
}
export interface BankOfferCheck {
  code?: number | string;
  status?: number;
  result?: { isValid?: boolean; offerDetail?: Partial<AppliedBankOffer> };
}

/** The offer, if there is one. */
export function getApplyOfferApiRequestObjectForNewCard({ code, status, result = {} }: BankOfferCheck) {
  const { offerKey, offerPercentage, discount, discountType } = result.offerDetail ?? {};
  const isFound = Number(code) === 200 && status === 1 && result.isValid === true && offerKey;
  return isFound ? { offerKey, offerPercentage, discount, discountType } : undefined;
}

interface SavedCardChoice {
  userSelectedSavedCardId: string;
  /** The card is chosen already, but the cart has come to another sum, and so may its offer. */
  refreshSavedCards?: boolean;
  /** Of the change that made it so: for cards that can't be read while none is chosen. */
  errorCode?: string;
  /** Such a failure is logged, not told: the shopper reads of something else just then. */
  isQuiet?: boolean;
}
/** Takes the card, with its bank's offer. */
export const applyBankOfferForSavedCardAction = (payload: SavedCardChoice) => ({
  type: WATCH_APPLY_BANK_OFFER_FOR_SAVED_CARD_REQUEST,
  payload,
});

/** `cardNumber`: a whole one. */
export const applyBankOfferForNewCardAction = (payload: {
  cardFormType: 'NEW_CARD' | 'FRESH_CARD';
  cardNumber: string;
}) => ({ type: WATCH_APPLY_BANK_OFFER_FOR_NEW_CARD_REQUEST, payload });

/** The number is no longer the one that the offer was for. */
export const resetBankOfferOnIncorrectNewOrFreshCardFormStateAction = () => ({
  type: RESET_BANK_OFFER_ON_INCORRECT_NEW_OR_FRESH_CARD_FORM_STATE,
  payload: {},
});

export const resetUserCartOnChangeOfAddNewCardViewAction = (payload: {
  viewType: 'OPEN_NEW_CARD_FORM' | 'CLOSE_NEW_CARD_FORM' | 'SHIPPING_PAGE';
}) => ({ type: RESET_USER_CART_ON_CHANGE_OF_ADD_NEW_CARD_VIEW, payload });
