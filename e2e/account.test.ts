import type { Page } from 'playwright-core';
import {
  getReceivedRequests,
  loadScenario,
  openApp,
  signIn,
  stopBrowserAndSandbox,
  waitForHomeScreen,
} from './browser';

beforeEach(() => loadScenario('default'));
afterAll(stopBrowserAndSandbox);

const openAccount = (page: Page) => page.getByRole('tab', { name: 'Account' }).click();
const getSignInButton = (page: Page) => page.getByRole('button', { name: 'Sign in or sign up' });

test('a shopper signs in, is still signed in after a reload, and signs out', async () => {
  const page = await openApp();
  await openAccount(page);
  await getSignInButton(page).click();
  await signIn(page);
  await page.reload();
  await openAccount(page);
  await page.getByText('Asha Menon').waitFor();

  await page.getByRole('button', { name: 'Sign Out' }).click();
  await getSignInButton(page).waitFor();
  await page.reload();
  await openAccount(page);
  await getSignInButton(page).waitFor();
});

test('a shopper changes their name, deletes the account and is a guest again', async () => {
  const page = await openApp();
  await openAccount(page);
  await getSignInButton(page).click();
  await signIn(page);
  const profile = page.getByRole('button', { name: / Menon/ });

  await profile.click();
  const webShop = page.frameLocator('iframe');
  await webShop.getByLabel('First name').fill('Tara');
  const saving = page.waitForResponse(/my-account\/profile$/);
  await webShop.getByRole('button', { name: 'Save' }).click();
  await saving;
  await page.goBack();
  await page.getByText('Tara Menon').waitFor();

  await profile.click();
  await webShop.getByRole('link', { name: 'Delete my account' }).click();

  await page.getByRole('dialog', { name: 'Goodbye' }).getByRole('button', { name: 'Okay' }).click();
  await getSignInButton(page).waitFor();
  expect(await getReceivedRequests('mobilelogin/logout')).toHaveLength(1);
  // Back doesn't lead to a page of the deleted account.
  await page.goBack();
  await waitForHomeScreen(page);
});
