import type { Page } from 'playwright-core';
import { atHome, closeAll, openApp, scenario, signIn } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

const heart = (page: Page, pressed: boolean) =>
  page.getByRole('button', { name: 'fav-btn', pressed }).filter({ visible: true }).first();

test("a guest's heart outlives signing in and a restart, until the product is removed from the favourites", async () => {
  const page = await openApp('/in/en/p/110011');
  const name = await page.getByTestId('pdp_title').innerText();
  await heart(page, false).click();
  const saved = page.waitForResponse(/addProduct/);
  await signIn(page);
  await heart(page, true).waitFor();
  await saved;
  await page.reload();
  await heart(page, true).waitFor();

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
  await heart(page, false).waitFor();
});

test('a guest who asks for their favourites finds them once they are signed in', async () => {
  await scenario('favourites');
  const page = await openApp();
  await page.getByRole('tab', { name: 'Favourites' }).click();
  await signIn(page);
  await page.getByTestId('fav_list_card').first().waitFor();
  await page.goBack();
  await atHome(page);
});
