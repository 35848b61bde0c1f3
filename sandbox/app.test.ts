import { settings } from '../settings/sandbox';
import { sandbox } from './app';
import { type Fault, LOST } from './faults';
import { issueTokens } from './tokens';
import { world } from './world';

const SHOP = '/www.torvo.example/in/en';

const post = (path: string, fields: Record<string, string>, headers = {}) =>
  sandbox.request(path, { method: 'POST', body: new URLSearchParams(fields), headers });
const control = (what: string, body: object) =>
  sandbox.request(`/sandbox/${what}`, { method: 'POST', body: JSON.stringify(body) });
const scenario = (name: string) => control('reset', { scenario: name });

/** What the app holds of a signed-in shopper. */
const session = () => {
  const { access_token: at, refresh_token = '' } = issueTokens(world.shoppers[0]);
  return { at, refresh_token };
};

beforeEach(() => scenario('default'));

test('a reset brings back the same answers', async () => {
  const headers = { at: session().at };
  const favourites = async () => (await sandbox.request(`${SHOP}/my-account/wishlist`, { headers })).text();
  const before = await favourites();
  await post(`${SHOP}/my-account/wishlist`, { code: world.shoppers[0]?.wishlist[6] ?? '' }, headers);
  expect(await favourites()).not.toBe(before);
  await scenario('default');
  expect(await favourites()).toBe(before);
});

describe('a fault', () => {
  const headers = { at: session().at };
  const order = (times: number, fault: Partial<Fault>) =>
    control('fault', { match: '/cart', times, ...fault });
  const add = async () => post(`${SHOP}/cart`, { code: '21001101' }, headers);

  test.each<[string, Partial<Fault>, number, boolean, number]>([
    ['of a status does no work', { status: 503 }, 503, false, 0],
    ['that drops the line before the work', { drop: 'before' }, 502, true, 0],
    ['that drops the line after the work', { drop: 'after' }, 502, true, 1],
  ])('%s', async (_, fault, status, lost, carts) => {
    await order(1, fault);
    const answer = await add();
    expect([answer.status, answer.headers.has(LOST)]).toEqual([status, lost]);
    expect(world.carts).toHaveLength(carts);
    expect((await add()).status).toBe(303);
  });

  test('of a delay lets others go first', async () => {
    await order(1, { delayMs: 20 });
    const arrived: string[] = [];
    await Promise.all([add().then(() => arrived.push('late')), add().then(() => arrived.push('in time'))]);
    expect(arrived).toEqual(['in time', 'late']);
  });
});

test('requests are remembered without the secrets in them', async () => {
  const pay = (body: BodyInit) => sandbox.request(`${SHOP}/pay`, { method: 'POST', body });
  const paymentDetail = { cardToken: 'NDExMTExMTExMTExMTExMQ', category: 'visa' };
  await pay(JSON.stringify({ amount: 499.5, paymentDetail }));
  await pay(new URLSearchParams({ cardNumber: '6003510000004821', pin: '482913', cartId: '7 & 8' }));
  const received = await (await sandbox.request('/sandbox/received?match=/pay')).text();
  expect(received).not.toMatch(/NDEx|6003|4829/);
  expect(received).toMatch(/499\.5.*visa.*cartId=7\+%26\+8/);
});

test.each([
  ['default', 200, 200],
  ['expired-session', 401, 200],
  ['dead-session', 401, 401],
])('in the scenario "%s" a token gets %i, and its renewal %i', async (name, old, renewal) => {
  const { at, refresh_token } = session();
  await scenario(name);
  const base = '/www.torvo.example/kelvarashopscommercews';
  const me = (access_token: string) =>
    sandbox.request(`${base}/v3/torvoin/en/users/current`, { headers: { access_token } });
  expect((await me(at)).status).toBe(old);

  const { clientSecret: client_secret } = settings.clientCredentials.ANDROID;
  const form = { client_id: 'mobile_android', client_secret, grant_type: 'refresh_token', refresh_token };
  const answer = await post(`${base}/in/oauth/token`, form);
  expect(answer.status).toBe(renewal);
  if (answer.ok) expect((await me((await answer.json()).access_token)).status).toBe(200);
});
