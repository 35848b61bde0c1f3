import {
  createPhone,
  getReceivedRequests,
  loadScenario,
  openApp,
  signIn,
  simulateFault,
  stopBrowserAndSandbox,
  waitForHomeScreen,
} from './browser';

const PRODUCT_PATH = '/in/en/p/110011';

beforeEach(() => loadScenario('default'));
afterAll(stopBrowserAndSandbox);

test('a shopper stays signed in after a reload, until the session expires', async () => {
  const phone = await createPhone();
  const page = await phone.newPage();
  await page.goto(PRODUCT_PATH);
  await page.getByRole('button', { name: 'Favourites' }).click();
  await signIn(page);

  await page.goto(PRODUCT_PATH);
  await page.getByRole('button', { name: 'Favourites' }).waitFor();
  const [latestRequest] = (await getReceivedRequests('/segments')).slice(-1);
  expect(latestRequest.url).not.toContain('anonymous');

  await loadScenario('dead-session');
  // Don't wait for all images. On a busy machine, the message would be gone by then.
  await page.reload({ waitUntil: 'domcontentloaded' });
  await page.getByText('Session expired. Please login again.').waitFor();
});

test('a product can be added to the basket after the browser has closed the database', async () => {
  const page = await openApp('/in/en/p/190021');
  const addButton = page.getByRole('button', { name: 'ADD TO BASKET' });
  await addButton.waitFor();
  const devtools = await page.context().newCDPSession(page);
  const { origin } = new URL(page.url());
  // Safari closes the database if the tab is in the background. Chromium closes it if the stored data is cleared.
  const reloading = page.waitForEvent('load');
  await devtools.send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  await reloading;

  await addButton.click();
  const dialog = page.getByRole('dialog', { name: 'Select the Size' });
  await dialog.getByRole('radio', { name: 'M', exact: true }).click();
  await dialog.getByRole('button', { name: 'ADD TO BASKET' }).click();
  await page.getByRole('button', { name: 'GO TO BASKET' }).click();
  await page.getByText('1 Product').waitFor();
});

test('the app can be used while the backend is slow and the configuration is broken', async () => {
  await simulateFault({ match: 'kelvarashopscommercews', times: 1000, delayMs: 20000 });
  await simulateFault({ match: 'app-config', times: 2, status: 200, body: '<html>' });
  const phone = await createPhone();
  const page = await phone.newPage();
  await page.goto(PRODUCT_PATH);
  await page.getByRole('button', { name: 'Favourites' }).click();
  await page.getByLabel('Mobile Number').fill('98');
  expect(await page.getByLabel('Mobile Number').inputValue()).toBe('98');
});

test('if a section or a screen gets unexpected content, the rest of the app still works', async () => {
  const brokenComponent = {
    type: 'KVNTrendingCarouselComponent',
    responsiveColumn: 2,
    trendingBanners: 5,
  };
  const shopComponent = { slotId: 'shop', type: 'KVNSisComponent', bgImage: [null] };
  const slots = [{ slotId: 'broken', components: [brokenComponent] }, shopComponent];
  await simulateFault({ match: '/uberhome', times: 9, status: 200, body: { slots } });
  await simulateFault({ match: '/getCmsPage', times: 9, status: 200, body: { slots: {} } });
  const page = await openApp('/in/en/department/women');
  await page.getByText('Oops! something went wrong!').waitFor();
  await page.getByRole('button', { name: 'header back btn icon' }).click();
  await waitForHomeScreen(page);
});
