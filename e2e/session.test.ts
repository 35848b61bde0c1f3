import type { Page } from 'playwright-core';
import { closeAll, fault, newPhone, received, scenario } from './browser';

const PRODUCT = '/in/en/p/110011';

beforeEach(() => scenario('default'));
afterAll(closeAll);

async function signIn(page: Page) {
  await page.getByRole('button', { name: 'Favourites' }).click();
  await page.getByLabel('Mobile Number').fill('9876543210');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByText('Verify with OTP').waitFor();
  await page.keyboard.type('12345');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

test('a shopper stays signed in over a restart, until the session is dead', async () => {
  const phone = await newPhone();
  const page = await phone.newPage();
  await page.goto(PRODUCT);
  await signIn(page);

  await page.reload();
  await page.getByRole('button', { name: 'Favourites' }).waitFor();
  const [segments] = (await received('/segments')).slice(-1);
  expect(segments.url).not.toContain('anonymous');

  await scenario('dead-session');
  await page.reload();
  await page.getByText('Session expired. Please login again.').waitFor();
});

test('with every service failing or hanging, the app still answers touches', async () => {
  await fault({ match: 'kelvarashopscommercews', times: 1000, delayMs: 20000 });
  await fault({ match: 'app-config', times: 2, status: 200, body: '<html>' });
  const phone = await newPhone();
  const page = await phone.newPage();
  await page.goto(PRODUCT);
  await page.getByRole('button', { name: 'Favourites' }).click();
  await page.getByLabel('Mobile Number').fill('98');
  expect(await page.getByLabel('Mobile Number').inputValue()).toBe('98');
});
