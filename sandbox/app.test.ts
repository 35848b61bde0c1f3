import { settings } from '../settings/sandbox';
import { sandbox } from './app';
import { DROPPED_RESPONSE_HEADER, type Fault } from './faults';
import { sandboxData } from './sandboxData';
import { issueTokens } from './tokens';

const SHOP = '/www.torvo.example/in/en';

const post = (path: string, fields: Record<string, string>, headers = {}) =>
  sandbox.request(path, { method: 'POST', body: new URLSearchParams(fields), headers });
const control = (command: string, body: object) =>
  sandbox.request(`/sandbox/${command}`, { method: 'POST', body: JSON.stringify(body) });
const scenario = (name: string) => control('reset', { scenario: name });

/** Creates the tokens of a signed-in shopper, with the names that the app's requests use. */
const createSession = () => {
  const { access_token: at, refresh_token = '' } = issueTokens(sandboxData.shoppers[0]);
  return { at, refresh_token };
};

beforeEach(() => scenario('default'));

test('a reset of the sandbox restores the initial favourites', async () => {
  const headers = { at: createSession().at };
  const fetchFavourites = async () =>
    (await sandbox.request(`${SHOP}/my-account/wishlist`, { headers })).text();
  const before = await fetchFavourites();
  await post(`${SHOP}/my-account/wishlist`, { code: sandboxData.shoppers[0]?.wishlist[6] ?? '' }, headers);
  expect(await fetchFavourites()).not.toBe(before);
  await scenario('default');
  expect(await fetchFavourites()).toBe(before);
});

describe('faults', () => {
  const headers = { at: createSession().at };
  const addCartFault = (fault: Partial<Fault>) => control('fault', { match: '/cart', times: 1, ...fault });
  const addToCart = async () => post(`${SHOP}/cart`, { code: '21001101' }, headers);

  test.each<{
    outcome: string;
    fault: Partial<Fault>;
    status: number;
    isDropped: boolean;
    cartCount: number;
  }>([
    {
      outcome: 'isn’t made if a fault has an error status',
      fault: { status: 503 },
      status: 503,
      isDropped: false,
      cartCount: 0,
    },
    {
      outcome: 'isn’t made if the connection is dropped before the request is handled',
      fault: { drop: 'before' },
      status: 502,
      isDropped: true,
      cartCount: 0,
    },
    {
      outcome: 'is made if the connection is dropped after the request is handled',
      fault: { drop: 'after' },
      status: 502,
      isDropped: true,
      cartCount: 1,
    },
  ])('a change to the cart $outcome', async ({ fault, status, isDropped, cartCount }) => {
    await addCartFault(fault);
    const response = await addToCart();
    expect([response.status, response.headers.has(DROPPED_RESPONSE_HEADER)]).toEqual([status, isDropped]);
    expect(sandboxData.carts).toHaveLength(cartCount);
    expect((await addToCart()).status).toBe(303);
  });

  test('if a fault delays a request, a later request finishes first', async () => {
    await addCartFault({ delayMs: 20 });
    const arrived: string[] = [];
    await Promise.all([
      addToCart().then(() => arrived.push('delayed')),
      addToCart().then(() => arrived.push('not delayed')),
    ]);
    expect(arrived).toEqual(['not delayed', 'delayed']);
  });
});

test('card numbers and PINs are removed from recorded requests', async () => {
  const pay = (body: BodyInit) => sandbox.request(`${SHOP}/pay`, { method: 'POST', body });
  const paymentDetail = { cardToken: 'NDExMTExMTExMTExMTExMQ', category: 'visa' };
  await pay(JSON.stringify({ amount: 499.5, paymentDetail }));
  await pay(new URLSearchParams({ cardNumber: '6003510000004821', pin: '482913', cartId: '7 & 8' }));
  const received = await (await sandbox.request('/sandbox/received?match=/pay')).text();
  expect(received).not.toMatch(/NDEx|6003|4829/);
  expect(received).toMatch(/499\.5.*visa.*cartId=7\+%26\+8/);
});

test.each([
  ['default', 'access tokens stay valid', 200, 200],
  ['expired-session', 'access tokens expire, but can be refreshed', 401, 200],
  ['dead-session', 'access tokens expire, and can’t be refreshed', 401, 401],
])('in the scenario "%s", %s', async (name, _, accessStatus, refreshStatus) => {
  const { at, refresh_token } = createSession();
  await scenario(name);
  const base = '/www.torvo.example/kelvarashopscommercews';
  const fetchUser = (access_token: string) =>
    sandbox.request(`${base}/v3/torvoin/en/users/current`, { headers: { access_token } });
  expect((await fetchUser(at)).status).toBe(accessStatus);

  const { clientSecret: client_secret } = settings.clientCredentials.ANDROID;
  const form = { client_id: 'mobile_android', client_secret, grant_type: 'refresh_token', refresh_token };
  const response = await post(`${base}/in/oauth/token`, form);
  expect(response.status).toBe(refreshStatus);
  if (response.ok) {
    const { access_token } = await response.json();
    expect((await fetchUser(access_token)).status).toBe(200);
  }
});
