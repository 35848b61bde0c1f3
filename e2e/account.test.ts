import type { Page } from 'playwright-core';
import { closeAll, getReceivedRequests, loadScenario, openApp, signIn, waitForHomeScreen } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(closeAll);

const openAccount = (page: Page) => page.getByRole('tab', { name: 'Account' }).click();
const getSignInButton = (page: Page) => page.getByRole('button', { name: 'Sign in or sign up' });

test('a shopper signs in, comes back after a restart, and signs out for good', async () => {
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

test('a shopper changes their name, then has the account deleted and is seen off as a guest', async () => {
  const page = await openApp();
  await openAccount(page);
  await getSignInButton(page).click();
  await signIn(page);
  const profile = page.getByRole('button', { name: / Menon/ });

  await profile.click();
  const site = page.frameLocator('iframe');
  await site.getByLabel('First name').fill('Tara');
  const saved = page.waitForResponse(/my-account\/profile$/);
  await site.getByRole('button', { name: 'Save' }).click();
  await saved;
  await page.goBack();
  await page.getByText('Tara Menon').waitFor();

  await profile.click();
  await site.getByRole('link', { name: 'Delete my account' }).click();

  await page.getByRole('dialog', { name: 'Goodbye' }).getByRole('button', { name: 'Okay' }).click();
  await getSignInButton(page).waitFor();
  expect(await getReceivedRequests('mobilelogin/logout')).toHaveLength(1);
  // The page of an account that is gone is no way back.
  await page.goBack();
  await waitForHomeScreen(page);
});
