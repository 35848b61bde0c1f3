import { act, waitFor } from '@testing-library/react-native';
import { giftCardBalanceCheck } from '@/features/account/state/giftCardBalance';
import {
  personalisationGetGeoUserSegment,
  personalisationGetGeoUserSegmentInit,
} from '@/features/location/state/userSegments';
import { landingPageRequest } from '@/features/loyalty/state/landingPage';
import { nearByStores } from '@/features/product/state/availability';
import { AlertManager } from '@/services/alerts/alertManager';
import type { RootState } from '@/shell/store/reducers';
import { fault, freshStart, received, remember, sdkEvents, startApp } from '../../../jest/app';
import { hold } from '../../../jest/hold';
import { openRoute } from '../../../jest/route';
import { textStorage } from '../../../jest/storage';
import { holderOf, issueTokens } from '../../../sandbox/tokens';
import { world } from '../../../sandbox/world';
import { navigationRef } from '../navigation/navigation';
import { getKey } from '../storage';
import { getAnonymousUserToken } from './tokenSlice';
import { tokenApi, tokenSuccess } from './tokens';

const TOKEN = 'oauth/token';
const SEGMENTS = '/segments';
const LANDING_PAGE = '/landingPage';
const expired = { status: 401, body: { errors: [{ type: 'InvalidTokenError', message: 'expired' }] } };
const KNOWN = {
  rnas: {
    tokenReducer: { data: { access_token: 'anonymous' }, fetched: true },
    userReducer: { data: { customerPK: '1' }, fetched: true },
  },
};
const segments = personalisationGetGeoUserSegment({});
const landingPage = landingPageRequest({ concept: 'auralis', country: 'in', lang: 'en', userId: '1' });
const areAnswered = ({ personalisation, landingPageReducer }: RootState) =>
  personalisation.geoUserSegmentData.fetched && landingPageReducer.fetched;

beforeEach(freshStart);

test('a guest gets an anonymous token at the start and sends it with every request', async () => {
  const { store, until } = startApp();
  await until(getAnonymousUserToken);
  store.dispatch(segments);
  await until((state) => state.personalisation.geoUserSegmentData.fetched);
  store.dispatch(personalisationGetGeoUserSegmentInit());
  store.dispatch(segments);
  await until((state) => state.personalisation.geoUserSegmentData.fetched);

  const [request, ...others] = await received(TOKEN);
  expect(others).toEqual([]);
  expect(request?.body).toMatch(
    /^appId=IPHONE&client_id=mobile_iphone&client_secret=\w{21}&grant_type=client_credentials$/,
  );
  const token = getAnonymousUserToken(store.getState());
  expect((await received(SEGMENTS)).map(({ headers }) => headers.access_token)).toEqual([token, token]);
});

test.each(['InvalidTokenError', 'AccessDeniedError', 'InvalidGrantError', 'AccessDeniedException'])(
  'an anonymous token refused with %s is replaced and the request repeated once',
  async (type) => {
    await fault({ match: SEGMENTS, status: 401, body: { errors: [{ type }] } });
    const { store, until } = startApp();
    store.dispatch(segments);
    await until((state) => state.personalisation.geoUserSegmentData.fetched);

    const sent = (await received(SEGMENTS)).map(({ headers }) => headers.access_token);
    expect(sent).toHaveLength(2);
    expect(sent[1]).not.toBe(sent[0]);
    expect(store.getState().personalisation.geoUserSegmentData).toMatchObject({ error: false });
  },
);

test.each([
  ['gift-card', giftCardBalanceCheck({ cardNumber: '6003510000004821' })],
  ['nearByStores', nearByStores({ custPincode: '411001' })],
])('a guest whose token has run out still gets an answer to "%s"', async (match, question) => {
  remember(KNOWN);
  const { store, restored } = startApp();
  await restored;
  store.dispatch(question);
  await waitFor(async () => expect(await received(match)).toHaveLength(2));
  const sent = (await received(match)).map(({ headers }) => headers.access_token);
  expect(sent).toEqual(['anonymous', getAnonymousUserToken(store.getState())]);
});

test.each([
  ['at once', 0],
  ['after the renewal', 60],
])(
  'a signed-in shopper goes on with a renewed token, one for all, also for what is refused %s',
  async (_, delayMs) => {
    remember({ ...KNOWN, loggedIn_access_token: 'old', loggedIn_refresh_token: 'good' });
    await fault({ match: SEGMENTS, ...expired });
    await fault({ match: LANDING_PAGE, delayMs, ...expired });
    const { store, until, restored } = startApp();
    await restored;
    await fault({ match: TOKEN, status: 200, body: { access_token: 'renewed' } });
    store.dispatch(segments);
    store.dispatch(landingPage);
    await until(areAnswered);

    for (const request of [SEGMENTS, LANDING_PAGE]) {
      expect((await received(request)).map(({ headers }) => headers.access_token)).toEqual([
        'old',
        'renewed',
      ]);
    }
    expect((await received(TOKEN)).map(({ body }) => body)).toEqual([
      expect.stringMatching(/&grant_type=refresh_token&refresh_token=good$/),
    ]);
    expect(await getKey('loggedIn_refresh_token')).toBe('good');
  },
);

test('a renewed token that is still being stored is not renewed again', async () => {
  remember({ ...KNOWN, loggedIn_access_token: 'old', loggedIn_refresh_token: 'good' });
  await fault({ match: SEGMENTS, ...expired });
  await fault({ match: LANDING_PAGE, ...expired });
  const refusalArrives = hold(LANDING_PAGE);
  const { store, until, restored } = startApp();
  await restored;
  await fault({ match: TOKEN, times: 2, status: 200, body: { access_token: 'renewed' } });
  const { write } = textStorage;
  let letStore = () => {};
  const mayStore = new Promise<void>((resolve) => {
    letStore = resolve;
  });
  const slow = jest.spyOn(textStorage, 'write').mockImplementation(async (key, text) => {
    if (key === 'loggedIn_access_token') await mayStore;
    await write(key, text);
  });
  store.dispatch(segments);
  store.dispatch(landingPage);
  await waitFor(() => expect(slow).toHaveBeenCalledWith('loggedIn_access_token', '"renewed"'));
  await refusalArrives();
  letStore();
  await until(areAnswered);
  slow.mockRestore();
  expect(await received(TOKEN)).toHaveLength(1);
});

test.each([
  ['is refused', { status: 401, body: { errors: [{ type: 'InvalidGrantError' }] } }],
  ['brings no token', { status: 200, body: {} }],
  ['brings nothing', { status: 200, body: 'null' }],
  ['is answered with a page', { status: 200, body: '<html>' }],
  ['fails', { status: 500 }],
])('a session whose renewal %s is over, and the shopper is told on the home screen', async (_, answer) => {
  remember({ ...KNOWN, loggedIn_access_token: 'old', loggedIn_refresh_token: 'dead' });
  await fault({ match: SEGMENTS, times: 2, ...expired });
  const { store, until, restored } = await openRoute('Cart');
  await restored;
  await fault({ match: LANDING_PAGE, ...expired });
  await fault({ match: TOKEN, ...answer });
  await act(async () => {
    store.dispatch(segments);
    store.dispatch(landingPage);
    await until(({ logoutReducer }) => logoutReducer.fetched);
  });

  expect(AlertManager.getAlertState().stripData?.message).toBe('Session expired. Please login again.');
  expect(navigationRef.getCurrentRoute()?.name).toBe('UberHome');
  await waitFor(async () => expect(await sdkEvents('logout')).toHaveLength(1));
  // What was asked in the shopper's name is not repeated in a guest's.
  expect((await received(SEGMENTS)).map(({ headers }) => headers.access_token)).toEqual(['old']);
  expect(store.getState().personalisation.geoUserSegmentData.fetching).toBe(false);
});

test.each([
  ['is lost before its work', { drop: 'before' }],
  ['is lost after its work', { drop: 'after' }],
  ['comes at a busy time', { status: 429, body: { errors: [{ type: 'InvalidGrantError' }] } }],
  ['reaches only a gateway', { status: 503, body: '<html>' }],
] as const)(
  'a renewal that %s costs one request, not the session; the next begins with it',
  async (_, answer) => {
    const { refresh_token } = issueTokens(world.shoppers[0]);
    remember({ ...KNOWN, loggedIn_access_token: 'old', loggedIn_refresh_token: refresh_token });
    await fault({ match: SEGMENTS, ...expired });
    const { store, until, restored } = startApp();
    await restored;
    await fault({ match: TOKEN, ...answer });
    store.dispatch(segments);
    await until((state) => state.personalisation.geoUserSegmentData.fetched);
    expect(store.getState().personalisation.geoUserSegmentData.error).toMatchObject({
      status: 0,
      statusText: expect.stringMatching(/^Cannot connect/),
    });

    store.dispatch(personalisationGetGeoUserSegmentInit());
    store.dispatch(segments);
    await until((state) => state.personalisation.geoUserSegmentData.fetched);
    const renewed = await getKey('loggedIn_access_token');
    expect(holderOf(renewed)).toBe(world.shoppers[0]);
    const sent = (await received(SEGMENTS)).map(({ headers }) => headers.access_token);
    expect(sent).toEqual(['old', renewed]);
  },
);

/** Asks with a dead token, and waits for its renewal for longer than anybody joins in. Gives what lets the answer come. */
async function awaitRenewalTooLong(path: string, asking: typeof segments | typeof landingPage) {
  const { refresh_token } = issueTokens(world.shoppers[0]);
  remember({ ...KNOWN, loggedIn_access_token: 'old', loggedIn_refresh_token: refresh_token });
  await fault({ match: path, ...expired });
  const { store, until, restored } = startApp();
  await restored;
  const renewalArrives = hold(TOKEN);
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  try {
    store.dispatch(asking);
    await waitFor(async () => expect(await received(TOKEN)).toHaveLength(1));
    await jest.advanceTimersByTimeAsync(20_000);
  } finally {
    jest.useRealTimers();
  }
  return { store, until, renewalArrives };
}

test('a renewal that is never answered holds up nobody who comes later', async () => {
  const { store, until } = await awaitRenewalTooLong(SEGMENTS, segments);
  store.dispatch(segments);
  await until((state) => state.personalisation.geoUserSegmentData.fetched);
  const renewed = await getKey('loggedIn_access_token');
  expect(holderOf(renewed)).toBe(world.shoppers[0]);
  expect((await received(SEGMENTS)).map(({ headers }) => headers.access_token)).toEqual(['old', renewed]);
});

test('a renewal that is refused after a later one went well ends no session', async () => {
  await fault({ match: TOKEN, status: 500 });
  const { store, until, renewalArrives } = await awaitRenewalTooLong(LANDING_PAGE, landingPage);
  store.dispatch(segments);
  await until((state) => state.personalisation.geoUserSegmentData.fetched);
  const renewed = await getKey('loggedIn_access_token');
  expect(holderOf(renewed)).toBe(world.shoppers[0]);
  await renewalArrives();
  expect(await getKey('loggedIn_access_token')).toBe(renewed);
  expect((await received(LANDING_PAGE)).map(({ headers }) => headers.access_token)).toEqual(['old', renewed]);
});

describe('the token service', () => {
  test.each([
    [1, 4],
    [3, 2],
    [4, 1],
  ])('refusing a caller at its attempt %i is asked %i times in all', async (retryApi, times) => {
    await fault({ match: TOKEN, times: 9, status: 401, body: { errors: [] } });
    await expect(tokenApi({ retryApi })).rejects.toMatchObject({
      record: { apiName: 'tokenApi', status: 401, ok: false },
    });
    expect(await received(TOKEN)).toHaveLength(times);
  });

  test('counts as not reached when a page comes in its place', async () => {
    await fault({ match: TOKEN, status: 502, body: '<html>' });
    await expect(tokenApi()).rejects.toThrow(TypeError);
    expect(await received(TOKEN)).toHaveLength(1);
  });

  test('is given up after 20 seconds without an answer', async () => {
    await fault({ match: TOKEN, delayMs: 3_600_000 });
    jest.useFakeTimers();
    const giveUp = jest.fn();
    void tokenApi().catch(giveUp);
    await jest.advanceTimersByTimeAsync(20_000);
    jest.useRealTimers();
    expect(giveUp).toHaveBeenCalled();
  });

  test('gives its answer as soon as it has one', async () => {
    await fault({ match: TOKEN, times: 2, status: 503, body: {} });
    expect(await tokenApi()).toMatchObject({ access_token: expect.any(String) });
  });
});

test('the stored token carries a keyed hash beside everything that the service sent', () => {
  const { payload } = tokenSuccess({ access_token: 'a', scope: 'basic' });
  expect(payload).toEqual({
    access_token: 'a',
    scope: 'basic',
    hash: expect.stringMatching(/^[\w+/]{43}=$/),
  });
});
