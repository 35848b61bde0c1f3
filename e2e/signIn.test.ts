import {
  closeAll,
  enterMobileNumber,
  getReceivedRequests,
  getSdkEvents,
  loadScenario,
  openApp,
} from './browser';

beforeEach(() => loadScenario('default'));
afterAll(closeAll);

test('Escape and Back close the uppermost of what may be closed, and leave the screen below', async () => {
  const page = await openApp('/in/en/p/110011');
  await page.getByRole('button', { name: 'Favourites' }).click();

  await enterMobileNumber(page, '9000000013');
  await page.getByRole('button', { name: 'Okay' }).waitFor();
  await page.goBack();
  await page.getByRole('button', { name: 'Okay' }).waitFor({ state: 'detached' });
  // Only its cross closes the form.
  await page.keyboard.press('Escape');

  await enterMobileNumber(page, '9000000001');
  await page.getByText('sent to +919000000001').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(new URL(page.url()).pathname).toBe('/in/en/p/110011');
});

/** Everything that the browser has stored, as whoever copies its files would read it. */
const readStoredTexts = async () => {
  const settled = <Result>(request: IDBRequest<Result>) =>
    new Promise<Result>((resolve) => {
      request.onsuccess = () => resolve(request.result);
    });
  const readable = (_key: string, value: unknown) =>
    ArrayBuffer.isView(value) || value instanceof ArrayBuffer ? new TextDecoder().decode(value) : value;
  const texts = [document.cookie, JSON.stringify([localStorage, sessionStorage])];
  for (const { name = '' } of await indexedDB.databases()) {
    const database = await settled(indexedDB.open(name));
    for (const table of database.objectStoreNames) {
      const records = await settled(database.transaction(table).objectStore(table).getAll());
      texts.push(...records.map((record) => JSON.stringify(record, readable)));
    }
  }
  return texts;
};

test('a new shopper registers, and neither the phone nor a report gives their secrets away', async () => {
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
  const visitTold = page.waitForResponse(/action=visitor/);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await visitTold;

  const [request] = await getReceivedRequests('users/current?');
  const secrets = new RegExp(`9000000001|\\b12345\\b|${request.headers.access_token}`);
  const stored = await page.evaluate(readStoredTexts);
  expect(stored.length).toBeGreaterThan(10);
  expect(stored.join()).not.toMatch(secrets);
  // Marketing alone knows shoppers by their number.
  const told = (await getSdkEvents('')).filter(({ sdk }: { sdk: string }) => sdk !== 'moengage');
  expect(JSON.stringify([told, await getReceivedRequests('action=visitor')])).not.toMatch(secrets);
});
