import {
  closeAll,
  createPhone,
  getReceivedRequests,
  getSdkEvents,
  loadScenario,
  openApp,
  simulateFault,
  waitForHomeScreen,
} from './browser';

const CONFIGURATION_PATH = '/dist/android/auralis/prod/';

beforeEach(() => loadScenario('default'));
afterAll(closeAll);

test('the address bar is the link that starts the app', async () => {
  const page = await openApp('/in/en/p/110011');
  await page.getByText('Chikankari Straight Kurta').first().waitFor();
  // Again only for a shopper whose groups have come meanwhile.
  const priced = (await getReceivedRequests('DYNAMIC_OPTIMIZED')).map(({ url }: { url: string }) => url);
  expect(priced).toEqual([...new Set(priced)]);
  expect(new URL(page.url()).pathname).toBe('/in/en/p/110011');
  expect(await getSdkEvents('screen')).toContainEqual({
    sdk: 'clarity',
    name: 'screen',
    data: { name: 'Product' },
  });
});

test.each([
  ['Basket', 'The best fashion is waiting to be added in your cart !'],
  ['Categories', 'Shop by Categories'],
])('a reload shows the screen that the tab "%s" opened', async (name, text) => {
  const page = await openApp();
  await page.getByRole('tab', { name }).click();
  const screen = page.getByText(text);
  await screen.waitFor();
  await page.reload();
  await screen.waitFor();
});

test('a page of the web shop leaves its own header out, even where it starts the app', async () => {
  const page = await openApp('/in/en/help');
  const site = page.frameLocator('iframe');
  await site.getByRole('heading', { name: 'Help' }).waitFor();
  await site.locator('#page-header').waitFor({ state: 'hidden' });
});

test('a configuration host that is down costs two attempts, not the start', async () => {
  await simulateFault({ match: CONFIGURATION_PATH, times: 2, status: 500 });
  const page = await openApp();
  await waitForHomeScreen(page);
  // The third request is the one more try that the packaged defaults are worth.
  expect(await getReceivedRequests(CONFIGURATION_PATH)).toHaveLength(3);
});

test('a build that is too old is stopped at the upgrade screen', async () => {
  await loadScenario('upgrade');
  const page = await openApp('/in/en/p/123');
  await page.getByText('This version can no longer shop with us.').waitFor();
  expect(await page.locator('iframe').count()).toBe(0);

  const store = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'UPDATE' }).click();
  await (await store).getByRole('button', { name: 'Update and open' }).click();
  await waitForHomeScreen(await store);
});

test('pages of other sites can neither change the sandbox nor read it under a name of their own', async () => {
  const { request } = await createPhone();
  const answers = await Promise.all([
    request.post('/sandbox/reset', { data: {}, headers: { Origin: 'https://evil.example' } }),
    request.get('/sandbox/received', { headers: { Host: 'evil.example' } }),
    request.get('/sandbox/received'),
  ]);
  expect(answers.map((answer) => answer.status())).toEqual([403, 403, 200]);
});

test('no token can be read on the device, in the console or in the page', async () => {
  const phone = await createPhone();
  const page = await phone.newPage();
  const said: string[] = [];
  page.on('console', (message) => said.push(message.text()));
  await page.goto('/');
  await waitForHomeScreen(page);
  const [request] = await getReceivedRequests('/segments');
  const token = request.headers.access_token;
  expect(token).toBeTruthy();

  const stored = await page.evaluate(async () => {
    const texts = [JSON.stringify(localStorage), document.cookie];
    for (const { name = '' } of await indexedDB.databases()) {
      const database = await new Promise<IDBDatabase>((resolve) => {
        const opening = indexedDB.open(name);
        opening.onsuccess = () => resolve(opening.result);
      });
      for (const table of database.objectStoreNames) {
        const records = await new Promise<object[]>((resolve) => {
          const asked = database.transaction(table).objectStore(table).getAll();
          asked.onsuccess = () => resolve(asked.result);
        });
        for (const record of records) {
          const { text } = record as { text?: ArrayBuffer };
          texts.push(text ? new TextDecoder().decode(text) : JSON.stringify(record));
        }
      }
    }
    return texts;
  });
  expect(stored.length).toBeGreaterThan(2);
  expect([...stored, ...said].filter((text) => text.includes(token))).toEqual([]);
});
