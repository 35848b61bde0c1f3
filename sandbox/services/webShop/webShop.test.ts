import { sandbox } from '../../app';
import { catalogue } from '../../catalogue';
import { sandboxData } from '../../sandboxData';
import { issueTokens } from '../../tokens';

const SHOP_PATH = '/www.auralis.example/in/en';

/** Opens a page like the app does, which sends the session's access token as the header `at`. */
const openFromApp = (redirectUrl: string, at: string) =>
  sandbox.request(`${SHOP_PATH}/hybridwebview?webview=true&redirectUrl=${encodeURIComponent(redirectUrl)}`, {
    headers: { at, appid: 'ANDROID', guid: '' },
  });
const createToken = () => issueTokens(sandboxData.shoppers[0]).access_token;

test('if the app opens a page of the web shop, the same shopper is signed in there', async () => {
  const redirect = await openFromApp('/in/en/my-account/orders?webview=true', createToken());
  const path = redirect.headers.get('Location') ?? '';
  expect(path).toBe(`${SHOP_PATH}/my-account/orders?webview=true`);
  const cookie = redirect.headers.get('Set-Cookie')?.split(';')[0] ?? '';
  expect(await (await sandbox.request(path, { headers: { cookie } })).text()).toContain('Out for delivery');
});

test.each([
  ['a guest’s token', issueTokens().access_token],
  ['a made-up token', 'access.1.9'],
  ['no token', ''],
])('an account page redirects to the sign-in page if the app sends %s', async (_, at) => {
  const orders = await openFromApp('/in/en/my-account/orders', at);
  const response = await sandbox.request(orders.headers.get('Location') ?? '');
  expect(response.headers.get('Location')).toBe(`${SHOP_PATH}/login?next=%2Fmy-account%2Forders`);
});

test.each([
  'https://evil.example/in/en',
  '//evil.example/in/en',
  '/\\evil.example/in/en',
  'javascript:alert(1)',
  '',
])('the app’s session isn’t sent to a page that doesn’t belong to the shop: %j', async (url) => {
  const response = await openFromApp(url, createToken());
  expect([response.status, response.headers.get('Location')]).toEqual([404, null]);
});

test('the contact page opens', async () => {
  const response = await sandbox.request('/www.auralis.example/write-to-us', {
    headers: { accept: 'text/html' },
  });
  expect([response.status, await response.text()]).toEqual([200, expect.stringContaining('<h1>Write to us')]);
});

test('sorting a product list keeps its filters', async () => {
  const countProducts = (html: string) => html.match(/(\d+) products/)?.[1];
  const [brand] = catalogue.auralis.products.map((product) => product.brand);
  const query = encodeURIComponent(`*:manufacturerName_uFilter:${brand}`);
  const page = await (await sandbox.request(`${SHOP_PATH}/search?q=${query}`)).text();
  const [, sortLink = ''] = page.match(/href="([^"]+)" >Price: low to high/) ?? [];
  const sortedPage = await (await sandbox.request(sortLink.replaceAll('&amp;', '&'))).text();
  expect(countProducts(page)).not.toBe(String(catalogue.auralis.products.length));
  expect(countProducts(sortedPage)).toBe(countProducts(page));
});
