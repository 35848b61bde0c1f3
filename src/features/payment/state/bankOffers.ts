/** Discounts for the cards of certain banks: which there are, and which one the cart has. */

import { BANK_OFFER_TNC, FETCH_BIN_BASED_OFFER } from '@/config/actionTypes';
import { actionSlice } from '@/services/slices/plainSlice';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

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
  // Where one pays, the list is read anew: the page keeps its height meanwhile.
  keepDataOn: ['INIT'],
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

export const bankOfferTnCReducer = requestSlice<object>(BANK_OFFER_TNC);
export const {
  init: bankOfferTnCInit,
  start: bankOfferTnC,
  success: bankOfferTnCSuccess,
  failure: bankOfferTnCFailure,
} = requestActions<{ offerKey: string }, object>(BANK_OFFER_TNC);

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
