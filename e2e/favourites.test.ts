import type { Page } from 'playwright-core';
import { loadScenario, openApp, signIn, stopBrowserAndSandbox, waitForHomeScreen } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(stopBrowserAndSandbox);

const getHeart = (page: Page, pressed: boolean) =>
  page.getByRole('button', { name: 'fav-btn', pressed }).filter({ visible: true }).first();

test('a favourite that a guest adds is kept after the sign-in and a reload, until it is removed', async () => {
  const page = await openApp('/in/en/p/110011');
  const name = await page.getByTestId('pdp_title').innerText();
  await getHeart(page, false).click();
  const saving = page.waitForResponse(/addProduct/);
  await signIn(page);
  await getHeart(page, true).waitFor();
  await saving;
  await page.reload();
  await getHeart(page, true).waitFor();

  await page.getByRole('button', { name: 'Favourites' }).click();
  const newest = page.getByTestId('fav_list_card').first();
  await newest.getByText(name).waitFor();
  await newest.getByRole('button', { name: 'Add to Basket' }).click();
  await page.getByRole('radio', { disabled: false }).filter({ visible: true }).first().click();
  await page.getByRole('button', { name: 'ADD TO BASKET' }).last().click();
  await page.getByText('Nice pick! Product added to basket.').waitFor();

  await newest.getByRole('button', { name: 'Remove' }).click();
  await newest.getByText(name).waitFor({ state: 'detached' });
  await page.goBack();
  await getHeart(page, false).waitFor();
});

test('a guest must sign in before they see their favourites', async () => {
  await loadScenario('favourites');
  const page = await openApp();
  await page.getByRole('tab', { name: 'Favourites' }).click();
  await signIn(page);
  await page.getByTestId('fav_list_card').first().waitFor();
  await page.goBack();
  await waitForHomeScreen(page);
});
