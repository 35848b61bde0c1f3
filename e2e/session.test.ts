import {
  closeAll,
  createPhone,
  getReceivedRequests,
  loadScenario,
  openApp,
  signIn,
  simulateFault,
  waitForHomeScreen,
} from './browser';

const PRODUCT = '/in/en/p/110011';

beforeEach(() => loadScenario('default'));
afterAll(closeAll);

test('a shopper stays signed in over a restart, until the session is dead', async () => {
  const phone = await createPhone();
  const page = await phone.newPage();
  await page.goto(PRODUCT);
  await page.getByRole('button', { name: 'Favourites' }).click();
  await signIn(page);

  await page.goto(PRODUCT);
  await page.getByRole('button', { name: 'Favourites' }).waitFor();
  const [segments] = (await getReceivedRequests('/segments')).slice(-1);
  expect(segments.url).not.toContain('anonymous');

  await loadScenario('dead-session');
  await page.reload();
  await page.getByText('Session expired. Please login again.').waitFor();
});

test('products can be added to the basket after the browser has closed the database', async () => {
  const page = await openApp('/in/en/p/190021');
  const add = page.getByRole('button', { name: 'ADD TO BASKET' });
  await add.waitFor();
  const devtools = await page.context().newCDPSession(page);
  const { origin } = new URL(page.url());
  // Safari closes the database of a tab in the background. Chromium does it when the stored data is cleared.
  const reload = page.waitForEvent('load');
  await devtools.send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  await reload;

  await add.click();
  const dialog = page.getByRole('dialog', { name: 'Select the Size' });
  await dialog.getByRole('radio', { name: 'M', exact: true }).click();
  await dialog.getByRole('button', { name: 'ADD TO BASKET' }).click();
  await page.getByRole('button', { name: 'GO TO BASKET' }).click();
  await page.getByText('1 Product').waitFor();
});

test('with every service failing or hanging, the app still answers touches', async () => {
  await simulateFault({ match: 'kelvarashopscommercews', times: 1000, delayMs: 20000 });
  await simulateFault({ match: 'app-config', times: 2, status: 200, body: '<html>' });
  const phone = await createPhone();
  const page = await phone.newPage();
  await page.goto(PRODUCT);
  await page.getByRole('button', { name: 'Favourites' }).click();
  await page.getByLabel('Mobile Number').fill('98');
  expect(await page.getByLabel('Mobile Number').inputValue()).toBe('98');
});

test('content that nobody expects costs a block or a screen, not the app', async () => {
  const broken = { type: 'KVNTrendingCarouselComponent', responsiveColumn: 2, trendingBanners: 5 };
  const shop = { slotId: 'shop', type: 'KVNSisComponent', bgImage: [null] };
  const slots = [{ slotId: 'broken', components: [broken] }, shop];
  await simulateFault({ match: '/uberhome', times: 9, status: 200, body: { slots } });
  await simulateFault({ match: '/getCmsPage', times: 9, status: 200, body: { slots: {} } });
  const page = await openApp('/in/en/department/women');
  await page.getByText('Oops! something went wrong!').waitFor();
  await page.getByRole('button', { name: 'header back btn icon' }).click();
  await waitForHomeScreen(page);
});
