import { getReceivedRequests, resetAppAndSandbox, startApp } from '../../../../jest/app';
import { bankOffers, bankOfferTnC } from '../state/bankOffers';

beforeEach(resetAppAndSandbox);

test("the request for an offer's terms contains the cookies of the web shop", async () => {
  const { store, until } = startApp();
  store.dispatch(bankOffers.start({}));
  await until((state) => bankOffers.read(state).fetched);
  const { offerKey = '', description } = bankOffers.read(store.getState()).data[0] ?? {};
  store.dispatch(bankOfferTnC({ offerKey, cookies: { JSESSIONID: 's;1' } }));
  await until(({ bankOfferTnCReducer }) => bankOfferTnCReducer.fetched);
  expect(store.getState().bankOfferTnCReducer.data).toEqual({ offerKey, termsAndConditions: description });
  const [request] = await getReceivedRequests('getOffers');
  expect(request?.headers.cookie).toBe('JSESSIONID=s%3B1');
});
