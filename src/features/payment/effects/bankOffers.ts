import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { BANK_OFFER_TNC, FETCH_BIN_BASED_OFFER } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { listOf } from '@/services/records';
import { requestWorker, watchForAnyone } from '@/services/workers';
import { bankOfferTnCApi, fetchBinBasedOfferApi } from '../api/bankOffers';
import { bankOffers, fetchBinBasedOfferFailure, fetchBinBasedOfferSuccess } from '../state/bankOffers';

/** Once there, the list stays until somebody wants a new one. */
export function* fetchBankOffers(): SagaGenerator<void> {
  const { fetched, data } = yield* select(bankOffers.read);
  if (fetched && data.length > 0) return;
  try {
    yield* put(fetchBinBasedOfferSuccess([...listOf(yield* call(fetchBinBasedOfferApi))]));
  } catch (error) {
    yield* put(fetchBinBasedOfferFailure(failureOf(error)));
  }
}

export const watchFetchBinBasedOffersListRequest = watchForAnyone(
  FETCH_BIN_BASED_OFFER.START,
  'latest',
  fetchBankOffers,
);

/** Shared with the web shop; nothing on the phone asks for the terms. */
export const watchBankOfferTnCOffer = watchForAnyone(
  BANK_OFFER_TNC.START,
  'every',
  requestWorker(BANK_OFFER_TNC, bankOfferTnCApi),
);
