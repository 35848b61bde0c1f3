import {
  enterMobileNumber,
  getReceivedRequests,
  getSdkEvents,
  loadScenario,
  openApp,
  stopBrowserAndSandbox,
} from './browser';

beforeEach(() => loadScenario('default'));
afterAll(stopBrowserAndSandbox);

test('Escape and Back close the topmost dialog, but not the screen below it', async () => {
  const page = await openApp('/in/en/p/110011');
  await page.getByRole('button', { name: 'Favourites' }).click();

  await enterMobileNumber(page, '9000000013');
  await page.getByRole('button', { name: 'Okay' }).waitFor();
  await page.goBack();
  await page.getByRole('button', { name: 'Okay' }).waitFor({ state: 'detached' });
  // Escape doesn't close this form. The shopper must tap its cross.
  await page.keyboard.press('Escape');

  await enterMobileNumber(page, '9000000001');
  await page.getByText('sent to +919000000001').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(new URL(page.url()).pathname).toBe('/in/en/p/110011');
});

/** Returns all texts that the browser has stored, including those in binary data. Runs in the page. */
const readStoredTexts = async () => {
  const waitForRequest = <Result>(request: IDBRequest<Result>) =>
    new Promise<Result>((resolve) => {
      request.onsuccess = () => resolve(request.result);
    });
  const decodeBuffers = (_key: string, value: unknown) =>
    ArrayBuffer.isView(value) || value instanceof ArrayBuffer ? new TextDecoder().decode(value) : value;
  const texts = [document.cookie, JSON.stringify([localStorage, sessionStorage])];
  for (const { name = '' } of await indexedDB.databases()) {
    const database = await waitForRequest(indexedDB.open(name));
    for (const table of database.objectStoreNames) {
      const records = await waitForRequest(database.transaction(table).objectStore(table).getAll());
      texts.push(...records.map((record) => JSON.stringify(record, decodeBuffers)));
    }
  }
  return texts;
};

test('a new shopper registers, and neither stored data nor reports contain their secrets', async () => {
  const page = await openApp('/in/en/p/110011');
  await page.getByRole('button', { name: 'Favourites' }).click();
  await enterMobileNumber(page, '9000000001');
  await page.getByText('Verify with OTP').waitFor();
  await page.keyboard.type('54321');
  await page.getByRole('alert').waitFor();
  await page.keyboard.type('12345');
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.getByLabel('First Name').fill('Tara');
  await page.getByLabel('Last Name').fill('Rao');
  const reporting = page.waitForResponse(/action=visitor/);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await reporting;

  const [request] = await getReceivedRequests('users/current?');
  const secrets = new RegExp(`9000000001|\\b12345\\b|${request.headers.access_token}`);
  const storedTexts = await page.evaluate(readStoredTexts);
  expect(storedTexts.length).toBeGreaterThan(10);
  expect(storedTexts.join()).not.toMatch(secrets);
  // Only the marketing SDK may know the shopper's mobile number.
  const events = (await getSdkEvents('')).filter(({ sdk }: { sdk: string }) => sdk !== 'moengage');
  expect(JSON.stringify([events, await getReceivedRequests('action=visitor')])).not.toMatch(secrets);
});
