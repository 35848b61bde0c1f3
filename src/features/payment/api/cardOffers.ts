/** Requests for bank offers, which are discounts for certain banks' cards. Only the cart's owner may send them. */
import {
  APPLY_BANK_OFFER_API_METHOD_NAME,
  FETCH_BANK_OFFER_FROM_HYBRIS_API_METHOD_NAME,
  FETCH_CARD_NETWORK_API_METHOD_NAME,
  FETCH_SAVED_CARDS_LIST_API_METHOD_NAME,
} from '@/config/appConstants';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { JSON_HEADERS, type QueryParameters, sendBackendRequest } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { AppliedBankOffer, BankOfferCheckRequest, BankOfferCheckResponse } from '../state/bankOffers';
import type { BillingDetails } from '../state/billingDetails';

const postOfferRequest = <Response>(
  apiName: string,
  resource: string,
  query: QueryParameters,
  { token }: Shopper,
  json?: object,
) =>
  sendBackendRequest<Response>({
    apiName,
    method: 'POST',
    path: ['payu', 'payments', 'offers', resource],
    query,
    headers: JSON_HEADERS,
    json,
    token,
  });

export const fetchSavedCardsApi = ({ cartId }: { cartId: string }, shopper: Shopper) =>
  postOfferRequest<Pick<BillingDetails, 'creditCardPaymentInfos' | 'debitCardPaymentInfos'>>(
    FETCH_SAVED_CARDS_LIST_API_METHOD_NAME,
    'refreshCard',
    { cartId },
    shopper,
  );

interface OfferApplication {
  cartId: string;
  offer: Partial<AppliedBankOffer>;
}
export const applyBankOfferApi = ({ cartId, offer }: OfferApplication, shopper: Shopper) =>
  postOfferRequest<CartResponse>(
    APPLY_BANK_OFFER_API_METHOD_NAME,
    'applyOffer',
    { cartId, fields: 'FULL' },
    shopper,
    offer,
  );

/** `cardBin` is the beginning of the card number, which identifies the bank. */
export const fetchCardCategory = ({ cardBin }: { cardBin: string }, shopper: Shopper) =>
  postOfferRequest<{ cardCategory?: string }>(
    FETCH_CARD_NETWORK_API_METHOD_NAME,
    'getCardCategory',
    { cardBin },
    shopper,
  );

/** Checks whether a bank has an offer for a card that the shopper has typed in. */
export const fetchBankOfferForCard = (offerCheck: BankOfferCheckRequest, shopper: Shopper) =>
  postOfferRequest<BankOfferCheckResponse>(
    FETCH_BANK_OFFER_FROM_HYBRIS_API_METHOD_NAME,
    'validate',
    {},
    shopper,
    offerCheck,
  );

/** Names under which the web shop uses this code. */
export { fetchBankOfferForCard as fetchBankOfferFromHybrisApi, fetchCardCategory as fetchCardNetworkApi };
