import { waitFor } from '@testing-library/react-native';
import { landingPageFailure, landingPageSuccess } from '@/features/loyalty/state/landingPage';
import { toApiFailure } from '@/services/http';
import { fault, freshStart, received, remember, startApp } from '../../../../jest/app';
import { stored } from '../../../../jest/storage';
import { issueTokens } from '../../../../sandbox/tokens';
import { world } from '../../../../sandbox/world';
import { getUberHomePage, uberHomePageInit, uberHomePageResponse } from '../state/homePage';

const PAGE = 'cmsPage/uberhomepage/uberhome';
const pageOf = (slotId: string) => ({ slots: [{ slotId, components: [] }] });
const answer = (slotId: string) => ({ match: PAGE, status: 200, body: pageOf(slotId) });

/** A phone that showed a page before. */
async function start(known: object = {}) {
  remember({ rnas: { uberHomePageReducer: { data: pageOf('old'), fetched: true } }, ...known });
  const app = startApp();
  await app.restored;
  const ask = () => {
    app.store.dispatch(uberHomePageInit());
    app.store.dispatch(getUberHomePage({}));
  };
  const answered = () => app.until(({ uberHomePageReducer }) => uberHomePageReducer.fetched);
  return { ...app, ask, answered, page: () => uberHomePageResponse(app.store.getState()) };
}
const signedIn = () => ({
  loggedIn_access_token: issueTokens(world.shoppers[0]).access_token,
  _kvnemail: world.shoppers[0]?.uid,
});

beforeEach(freshStart);
afterEach(() => jest.useRealTimers());

test.each([
  ['a guest of whom nothing is known', () => ({}), ''],
  ['a guest in Bengaluru', () => ({ _kvnupin: '560001' }), '&geosegment=SOUTH'],
  [
    'a member in Bengaluru',
    () => ({ _kvnupin: '560001', ...signedIn() }),
    '&sg=ALL&sg=MEMBERSHIP&geosegment=SOUTH',
  ],
])('the services are asked for the page of %s', async (_, known, segments) => {
  await fault(answer('new'));
  const { ask, answered, page } = await start(known());
  ask();
  await answered();
  expect(page()).toMatchObject({ data: pageOf('new'), error: false });
  expect((await received(PAGE)).map(({ url }) => url.split('&brandEx=true')[1])).toEqual([segments]);
});

test.each([
  ['refuse', { status: 500, body: {} }],
  ['can not be reached', { drop: 'before' as const }],
  ['answer with something else', { status: 200, body: '<html>Sign in to the Wi-Fi</html>' }],
  ['answer with an empty record', { status: 200, body: {} }],
])('the last page stays when the services %s', async (_, failure) => {
  await fault({ match: PAGE, ...failure });
  const { ask, answered, page } = await start();
  ask();
  await answered();
  expect(page()).toMatchObject({ data: pageOf('old'), fetching: false, error: { ok: false } });
});

test('of an answer only that stays which screens can draw, now and after a restart', async () => {
  const odd = (components: unknown[]) => ({ slotId: 'odd', components });
  const slots = [null, 'slot', { slotId: 'new', components: '' }, odd([null, { gridBanners: [null, {}] }])];
  await fault({ match: PAGE, status: 200, body: { slots } });
  const { ask, answered, page } = await start();
  ask();
  await answered();
  expect(page().data.slots).toEqual([...pageOf('new').slots, odd([{ gridBanners: [{}] }])]);
});

test('a page asked for earlier is no longer wanted', async () => {
  const { ask, page } = await start();
  jest.useFakeTimers();
  await fault({ ...answer('earlier'), delayMs: 300 });
  ask();
  await waitFor(async () => expect(await received(PAGE)).toHaveLength(1), { interval: 1 });
  await fault(answer('new'));
  ask();
  await jest.advanceTimersByTimeAsync(500);
  expect(page().data).toEqual(pageOf('new'));
});

test.each([
  ['a member', true, landingPageSuccess({ isLoyal: true }), 'true'],
  ['someone whose membership has ended', true, landingPageSuccess({}), undefined],
  [
    'a shopper of whom the services could not tell',
    true,
    landingPageFailure(toApiFailure(new Error())),
    'true',
  ],
  ['a guest', false, { type: 'nothing' }, undefined],
])("the home page keeps the member's icon up to date for %s", async (_, isSignedIn, told, flag) => {
  await fault(answer('new'));
  const { store, ask, answered } = await start({ USER_IS_MEMBER: 'true', ...(isSignedIn && signedIn()) });
  store.dispatch(told);
  ask();
  await answered();
  await waitFor(() => expect(stored.get('USER_IS_MEMBER')).toBe(flag && JSON.stringify(flag)));
});
