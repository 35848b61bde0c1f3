import { waitFor } from '@testing-library/react-native';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { issueTokens } from '../../../../sandbox/tokens';
import { favouriteChangeRequest, favouriteCodesRequest, getFavouritesByCode } from '../state/favouriteCodes';

beforeEach(resetAppAndSandbox);
afterEach(() => jest.useRealTimers());

/** Starts the app for a signed-in shopper whose favourites aren't loaded yet. */
async function startSignedIn() {
  setStoredValues({
    loggedIn_access_token: issueTokens(sandboxData.shoppers[0]).access_token,
    rnas: { userReducer: { data: { customerPK: '1' } } },
  });
  const app = startApp();
  await app.restored;
  return { ...app, getFavourites: () => Object.keys(getFavouritesByCode(app.store.getState())) };
}

test.each([
  ['stays filled after the backend has saved the favourite', true, undefined],
  ['is emptied again after a network error', false, { times: 2, drop: 'before' }],
  ['is emptied again if the backend rejects the favourite', false, { status: 200, body: { success: false } }],
] as const)('a heart is filled as soon as it is tapped, and %s', async (_, isFavourite, failure) => {
  const { store, until, getFavourites } = await startSignedIn();
  const isFilled = () => getFavourites().includes('77');
  if (failure) await simulateFault({ match: 'addProduct', ...failure });

  store.dispatch(favouriteChangeRequest({ productcode: '77', type: 'ADD' }));
  expect(isFilled()).toBe(true);
  await until(({ favReducer, userFavReducer }) =>
    isFavourite ? userFavReducer.data.lastModifiedTime : favReducer.fetched,
  );
  expect(isFilled()).toBe(isFavourite);
  expect(sandboxData.shoppers[0]?.wishlist.includes('77')).toBe(isFavourite);
});

test('the last of several quick taps on a heart counts, even if the first request is slow', async () => {
  const { store, until, getFavourites } = await startSignedIn();
  await simulateFault({ match: 'addProduct', delayMs: 50 });
  store.dispatch(favouriteCodesRequest({}));
  store.dispatch(favouriteChangeRequest({ productcode: '77', type: 'ADD' }));
  store.dispatch(favouriteChangeRequest({ productcode: '88', type: 'ADD' }));
  store.dispatch(favouriteChangeRequest({ productcode: '77', type: 'REMOVE' }));
  const pickTapped = (codes: string[] = []) => codes.filter((code) => ['77', '88'].includes(code)).join();
  const displayed = new Set([pickTapped(getFavourites())]);
  store.subscribe(() => displayed.add(pickTapped(getFavourites())));
  await until(({ userFavReducer }) => userFavReducer.data.lastModifiedTime);
  expect([...displayed]).toEqual(['88']);
  expect(pickTapped(sandboxData.shoppers[0]?.wishlist)).toBe('88');
});

test("an older response doesn't replace a newer list of favourites", async () => {
  jest.useFakeTimers();
  const { store } = startApp();
  const createResponse = (...productCode: string[]) => ({
    match: 'getProductCodes',
    status: 200,
    body: { productCode, lastModifiedTime: productCode.length },
  });
  await simulateFault({ ...createResponse('77'), delayMs: 300 });
  await simulateFault(createResponse('77', '88'));
  store.dispatch(favouriteCodesRequest({}));
  await waitFor(async () => expect(await getReceivedRequests('getProductCodes')).toHaveLength(1), {
    interval: 1,
  });
  store.dispatch(favouriteCodesRequest({}));
  await jest.advanceTimersByTimeAsync(500);
  expect(getFavouritesByCode(store.getState())).toEqual({ 77: true, 88: true });
});

test('an unchanged list of favourites clears the error of an earlier request', async () => {
  const { store, until } = await startSignedIn();
  store.dispatch(favouriteCodesRequest({}));
  await until(({ userFavReducer }) => userFavReducer.fetched);
  const favourites = getFavouritesByCode(store.getState());
  await simulateFault({ match: 'getProductCodes', times: 2, status: 500 });
  store.dispatch(favouriteCodesRequest({}));
  await until(({ userFavReducer }) => userFavReducer.error);
  store.dispatch(favouriteCodesRequest({}));
  await until(({ userFavReducer }) => !userFavReducer.error);
  expect(getFavouritesByCode(store.getState())).toEqual(favourites);
});
