/*
 * Runs the app's store against a sandbox backend and checks how access tokens are requested,
 * shared, renewed and given up. A typical test fills the storage, prepares faults, starts the app
 * and dispatches requests. It then compares the `access_token` headers that the sandbox received,
 * because their order shows which token was used and whether a request was repeated. Stored values
 * must be set before the start, and `restored` awaited before dispatching, so that the requests
 * find the stored tokens.
 */
import { act, waitFor } from '@testing-library/react-native';
import { giftCardBalanceCheck } from '@/features/account/state/giftCardBalance';
import { userSegmentsInit, userSegmentsRequest } from '@/features/location/state/userSegments';
import { loadShopperSummary } from '@/features/loyalty/state/shopperSummary';
import { nearbyStoresRequest } from '@/features/product/state/availability';
import { AlertManager } from '@/services/alerts/alertManager';
import type { RootState } from '@/shell/store/reducers';
import {
  getReceivedRequests,
  getSdkEvents,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../jest/app';
import { holdResponse } from '../../../jest/holdResponse';
import { openRoute } from '../../../jest/route';
import { textStorage } from '../../../jest/storage';
import { sandboxData } from '../../../sandbox/sandboxData';
import { findTokenHolder, issueTokens } from '../../../sandbox/tokens';
import { navigationRef } from '../navigation/navigation';
import { readStoredValue } from '../storage';
import { getAnonymousUserToken } from './tokenSlice';
import { requestAnonymousToken, tokenSuccess } from './tokens';

const TOKEN = 'oauth/token';
const SEGMENTS = '/segments';
const LANDING_PAGE = '/landingPage';
/**
 * The type is one of the `TOKEN_ERRORS`, so the app renews the token instead of just failing.
 */
const INVALID_TOKEN = { status: 401, body: { errors: [{ type: 'InvalidTokenError', message: 'expired' }] } };
/**
 * With an anonymous token already in the store, the app needn't request one. Calls to the token
 * service in these tests then come from renewals.
 */
const STORED_SLICES = {
  rnas: {
    tokenReducer: { data: { access_token: 'anonymous' }, fetched: true },
    userReducer: { data: { customerPK: '1' }, fetched: true },
  },
};
const segments = userSegmentsRequest({});
const shopperSummary = loadShopperSummary({ concept: 'auralis', country: 'in', lang: 'en', userId: '1' });
/**
 * `fetched` also becomes true when a request fails, so tests that wait for it must check the
 * tokens or the error themselves.
 */
const areBothFetched = ({ personalisation, landingPageReducer }: RootState) =>
  personalisation.geoUserSegmentData.fetched && landingPageReducer.fetched;

beforeEach(resetAppAndSandbox);

test('a guest gets an anonymous token at the start, and all their requests use it', async () => {
  const { store, until } = startApp();
  await until(getAnonymousUserToken);
  store.dispatch(segments);
  await until((state) => state.personalisation.geoUserSegmentData.fetched);
  // The first response has left `fetched` true. Without this reset, the next wait could end before
  // the second response.
  store.dispatch(userSegmentsInit());
  store.dispatch(segments);
  await until((state) => state.personalisation.geoUserSegmentData.fetched);

  const [request, ...otherRequests] = await getReceivedRequests(TOKEN);
  expect(otherRequests).toEqual([]);
  expect(request?.body).toMatch(
    /^appId=IPHONE&client_id=mobile_iphone&client_secret=\w{21}&grant_type=client_credentials$/,
  );
  const token = getAnonymousUserToken(store.getState());
  expect((await getReceivedRequests(SEGMENTS)).map(({ headers }) => headers.access_token)).toEqual([
    token,
    token,
  ]);
});

test.each(['InvalidTokenError', 'AccessDeniedError', 'InvalidGrantError', 'AccessDeniedException'])(
  'if an anonymous token is rejected with %s, the request is retried once with a new token',
  async (type) => {
    // Without `times`, a fault answers one request. The retry therefore reaches the sandbox's
    // normal response.
    await simulateFault({ match: SEGMENTS, status: 401, body: { errors: [{ type }] } });
    const { store, until } = startApp();
    store.dispatch(segments);
    await until((state) => state.personalisation.geoUserSegmentData.fetched);

    const sentTokens = (await getReceivedRequests(SEGMENTS)).map(({ headers }) => headers.access_token);
    expect(sentTokens).toHaveLength(2);
    expect(sentTokens[1]).not.toBe(sentTokens[0]);
    expect(store.getState().personalisation.geoUserSegmentData).toMatchObject({ error: false });
  },
);

test.each([
  ['gift-card', giftCardBalanceCheck({ cardNumber: '6003510000004821' })],
  ['nearByStores', nearbyStoresRequest({ custPincode: '411001' })],
])('if a guest\'s token has expired, the request "%s" is retried with a new token', async (match, action) => {
  // No fault is prepared here, because the sandbox itself rejects the token "anonymous", which it
  // hasn't issued.
  setStoredValues(STORED_SLICES);
  const { store, restored } = startApp();
  await restored;
  store.dispatch(action);
  await waitFor(async () => expect(await getReceivedRequests(match)).toHaveLength(2));
  const sentTokens = (await getReceivedRequests(match)).map(({ headers }) => headers.access_token);
  expect(sentTokens).toEqual(['anonymous', getAnonymousUserToken(store.getState())]);
});

test.each([
  ['at the same time', 0],
  ['one after the other', 60],
])(
  "if a signed-in shopper's token is rejected for two requests %s, it is renewed only once",
  async (_, delayMs) => {
    setStoredValues({ ...STORED_SLICES, loggedIn_access_token: 'old', loggedIn_refresh_token: 'good' });
    await simulateFault({ match: SEGMENTS, ...INVALID_TOKEN });
    // Without a delay, both rejections can meet the same running renewal and share it. With 60 ms,
    // the second one can arrive after the renewal. Then "old" differs from the stored "renewed",
    // and the request is just retried.
    await simulateFault({ match: LANDING_PAGE, delayMs, ...INVALID_TOKEN });
    const { store, until, restored } = startApp();
    await restored;
    // Prepared after the start, so that no request of the starting app can use it up.
    await simulateFault({ match: TOKEN, status: 200, body: { access_token: 'renewed' } });
    store.dispatch(segments);
    store.dispatch(shopperSummary);
    await until(areBothFetched);

    for (const request of [SEGMENTS, LANDING_PAGE]) {
      expect((await getReceivedRequests(request)).map(({ headers }) => headers.access_token)).toEqual([
        'old',
        'renewed',
      ]);
    }
    expect((await getReceivedRequests(TOKEN)).map(({ body }) => body)).toEqual([
      expect.stringMatching(/&grant_type=refresh_token&refresh_token=good$/),
    ]);
    // The renewal response has no refresh token, so the stored one must stay for the next renewal.
    expect(await readStoredValue('loggedIn_refresh_token')).toBe('good');
  },
);

test("while a new token is being stored, another rejected request doesn't renew it again", async () => {
  setStoredValues({ ...STORED_SLICES, loggedIn_access_token: 'old', loggedIn_refresh_token: 'good' });
  await simulateFault({ match: SEGMENTS, ...INVALID_TOKEN });
  await simulateFault({ match: LANDING_PAGE, ...INVALID_TOKEN });
  const releaseErrorResponse = holdResponse(LANDING_PAGE);
  const { store, until, restored } = startApp();
  await restored;
  // Two answers are ready, so that an unwanted second renewal would succeed too and be noticed by
  // the count at the end.
  await simulateFault({ match: TOKEN, times: 2, status: 200, body: { access_token: 'renewed' } });
  const { write } = textStorage;
  let allowStoring = () => {};
  // The promise runs its callback at once, so `allowStoring` is the real function before any write
  // can wait for it.
  const storingAllowed = new Promise<void>((resolve) => {
    allowStoring = resolve;
  });
  const slowWrite = jest.spyOn(textStorage, 'write').mockImplementation(async (key, text) => {
    // Only the write of the access token waits. Writes of other keys go on, so the rest of the app
    // isn't blocked.
    if (key === 'loggedIn_access_token') await storingAllowed;
    await write(key, text);
  });
  store.dispatch(segments);
  store.dispatch(shopperSummary);
  // The storage holds JSON, hence the quotes within the text.
  await waitFor(() => expect(slowWrite).toHaveBeenCalledWith('loggedIn_access_token', '"renewed"'));
  // The second rejection arrives while the storage still holds "old", so the token doesn't look
  // renewed yet. The request must join the running renewal, which ends only after storing. If
  // sharing ended with the response, a second renewal would be sent.
  await releaseErrorResponse();
  allowStoring();
  await until(areBothFetched);
  slowWrite.mockRestore();
  expect(await getReceivedRequests(TOKEN)).toHaveLength(1);
});

// In each case, `renewAccessToken` gets no token: 401 and 500 are error responses outside
// `TEMPORARY_STATUSES`, the web page fails to parse, and the other two responses contain no
// `access_token`.
test.each([
  ['is rejected', { status: 401, body: { errors: [{ type: 'InvalidGrantError' }] } }],
  ['returns no token', { status: 200, body: {} }],
  ['returns null', { status: 200, body: 'null' }],
  ['returns a web page', { status: 200, body: '<html>' }],
  ['fails with a server error', { status: 500 }],
])('if the token renewal %s, the shopper is signed out and sees a message', async (_, response) => {
  setStoredValues({ ...STORED_SLICES, loggedIn_access_token: 'old', loggedIn_refresh_token: 'dead' });
  await simulateFault({ match: SEGMENTS, times: 2, ...INVALID_TOKEN });
  // Starts on another page than the home screen, so that the route checked below proves the
  // navigation.
  const { store, until, restored } = await openRoute('Cart');
  await restored;
  await simulateFault({ match: LANDING_PAGE, ...INVALID_TOKEN });
  await simulateFault({ match: TOKEN, ...response });
  await act(async () => {
    store.dispatch(segments);
    store.dispatch(shopperSummary);
    await until(({ logoutReducer }) => logoutReducer.fetched);
  });

  expect(AlertManager.getAlertState().stripData?.message).toBe('Session expired. Please login again.');
  expect(navigationRef.getCurrentRoute()?.name).toBe('UberHome');
  // Two requests were rejected, but both wait for the same `sessionEndTask`, so the shopper is
  // signed out once.
  await waitFor(async () => expect(await getSdkEvents('logout')).toHaveLength(1));
  // A request that was sent for the shopper isn't repeated for the guest.
  expect((await getReceivedRequests(SEGMENTS)).map(({ headers }) => headers.access_token)).toEqual(['old']);
  // The sign-out cancels the running workers. The slice must not stay in its loading state after
  // that.
  expect(store.getState().personalisation.geoUserSegmentData.fetching).toBe(false);
});

// A lost connection or a temporary status says nothing about the session, so the shopper stays
// signed in. The status 429 counts even though the body names a token error.
test.each([
  ['loses its connection before it arrives', { drop: 'before' }],
  ['loses its connection before the response arrives', { drop: 'after' }],
  [
    'is rejected because the token service is busy',
    { status: 429, body: { errors: [{ type: 'InvalidGrantError' }] } },
  ],
  ['reaches only a gateway', { status: 503, body: '<html>' }],
] as const)(
  'if the token renewal %s, the request fails, and the next request renews the token',
  async (_, response) => {
    // The sandbox must know this refresh token, because it answers the second renewal itself,
    // without a fault.
    const { refresh_token } = issueTokens(sandboxData.shoppers[0]);
    setStoredValues({
      ...STORED_SLICES,
      loggedIn_access_token: 'old',
      loggedIn_refresh_token: refresh_token,
    });
    await simulateFault({ match: SEGMENTS, ...INVALID_TOKEN });
    const { store, until, restored } = startApp();
    await restored;
    await simulateFault({ match: TOKEN, ...response });
    store.dispatch(segments);
    await until((state) => state.personalisation.geoUserSegmentData.fetched);
    expect(store.getState().personalisation.geoUserSegmentData.error).toMatchObject({
      status: 0,
      statusText: expect.stringMatching(/^Cannot connect/),
    });

    store.dispatch(userSegmentsInit());
    // `tokenToRenew` still holds "old", so this request renews the token before it is sent. That
    // is why "old" appears only once in the list below.
    store.dispatch(segments);
    await until((state) => state.personalisation.geoUserSegmentData.fetched);
    const renewedToken = await readStoredValue('loggedIn_access_token');
    expect(findTokenHolder(renewedToken)).toBe(sandboxData.shoppers[0]);
    const sentTokens = (await getReceivedRequests(SEGMENTS)).map(({ headers }) => headers.access_token);
    expect(sentTokens).toEqual(['old', renewedToken]);
  },
);

/**
 * Dispatches a request whose token is rejected, and waits for the renewal until other requests no longer share it.
 * Returns a function that lets the response to the renewal arrive.
 */
async function awaitRenewalTooLong(path: string, action: typeof segments | typeof shopperSummary) {
  const { refresh_token } = issueTokens(sandboxData.shoppers[0]);
  setStoredValues({ ...STORED_SLICES, loggedIn_access_token: 'old', loggedIn_refresh_token: refresh_token });
  await simulateFault({ match: path, ...INVALID_TOKEN });
  const { store, until, restored } = startApp();
  await restored;
  const releaseRenewal = holdResponse(TOKEN);
  // The timers must be replaced before the dispatch, because the time limit for sharing starts
  // during the renewal. `setImmediate` stays real, so that code waiting for it can go on while the
  // clock stands still.
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  try {
    store.dispatch(action);
    await waitFor(async () => expect(await getReceivedRequests(TOKEN)).toHaveLength(1));
    // Equals `SHARED_REQUEST_TIMEOUT_MS`. After it, the renewal is still unanswered, but new
    // callers no longer join it.
    await jest.advanceTimersByTimeAsync(20_000);
  } finally {
    jest.useRealTimers();
  }
  return { store, until, releaseRenewal };
}

test('if a token renewal gets no response, the next request starts a new renewal', async () => {
  const { store, until } = await awaitRenewalTooLong(SEGMENTS, segments);
  store.dispatch(segments);
  await until((state) => state.personalisation.geoUserSegmentData.fetched);
  const renewedToken = await readStoredValue('loggedIn_access_token');
  expect(findTokenHolder(renewedToken)).toBe(sandboxData.shoppers[0]);
  const sentTokens = (await getReceivedRequests(SEGMENTS)).map(({ headers }) => headers.access_token);
  expect(sentTokens).toEqual(['old', renewedToken]);
});

test("if a later token renewal has succeeded, an earlier one that fails doesn't end the session", async () => {
  // The first renewal, sent in `awaitRenewalTooLong`, takes this fault, but its response is held
  // back. The later renewal gets the sandbox's normal answer.
  await simulateFault({ match: TOKEN, status: 500 });
  const { store, until, releaseRenewal } = await awaitRenewalTooLong(LANDING_PAGE, shopperSummary);
  store.dispatch(segments);
  await until((state) => state.personalisation.geoUserSegmentData.fetched);
  const renewedToken = await readStoredValue('loggedIn_access_token');
  expect(findTokenHolder(renewedToken)).toBe(sandboxData.shoppers[0]);
  // Now the 500 arrives and would end the session. But the stored token is no longer the rejected
  // "old", so the landing page request is retried with the new token.
  await releaseRenewal();
  expect(await readStoredValue('loggedIn_access_token')).toBe(renewedToken);
  const sentTokens = (await getReceivedRequests(LANDING_PAGE)).map(({ headers }) => headers.access_token);
  expect(sentTokens).toEqual(['old', renewedToken]);
});

describe('anonymous tokens', () => {
  // Attempts are numbered up to 4, and `retryApi` is the first number. Starting with 3, attempts 3
  // and 4 are sent, so 2 requests arrive.
  test.each([
    [1, 4],
    [3, 2],
    [4, 1],
  ])(
    'if the requests for an anonymous token begin with attempt %i and all fail, %i are sent',
    async (retryApi, times) => {
      await simulateFault({ match: TOKEN, times: 9, status: 401, body: { errors: [] } });
      await expect(requestAnonymousToken({ retryApi })).rejects.toMatchObject({
        record: { apiName: 'tokenApi', status: 401, ok: false },
      });
      expect(await getReceivedRequests(TOKEN)).toHaveLength(times);
    },
  );

  test('if a web page arrives instead of an anonymous token, this counts as a lost connection', async () => {
    // The body decides here: an error with a web page isn't retried, while the 503 with a JSON
    // body in the last test of this group is.
    await simulateFault({ match: TOKEN, status: 502, body: '<html>' });
    await expect(requestAnonymousToken()).rejects.toThrow(TypeError);
    expect(await getReceivedRequests(TOKEN)).toHaveLength(1);
  });

  test('the request for an anonymous token fails after 20 seconds without a response', async () => {
    await simulateFault({ match: TOKEN, delayMs: 3_600_000 });
    jest.useFakeTimers();
    const onError = jest.fn();
    // The handler is attached at once, because the promise rejects while the clock is being
    // advanced. Otherwise, the rejection would be unhandled.
    void requestAnonymousToken().catch(onError);
    await jest.advanceTimersByTimeAsync(20_000);
    jest.useRealTimers();
    expect(onError).toHaveBeenCalled();
  });

  test('a guest gets an anonymous token if one of the attempts succeeds', async () => {
    await simulateFault({ match: TOKEN, times: 2, status: 503, body: {} });
    expect(await requestAnonymousToken()).toMatchObject({ access_token: expect.any(String) });
  });
});

test('the anonymous token is stored with a signature and with all fields of the response', () => {
  const { payload } = tokenSuccess({ access_token: 'a', scope: 'basic' });
  // `toEqual` also fails on additional fields. The pattern checks only the form of the signature:
  // 43 Base64 characters and one "=" encode 32 bytes.
  expect(payload).toEqual({
    access_token: 'a',
    scope: 'basic',
    hash: expect.stringMatching(/^[\w+/]{43}=$/),
  });
});
