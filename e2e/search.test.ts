import type { Page } from 'playwright-core';
import { closeAll, openApp, received, scenario } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

const tap = (page: Page, role: 'button' | 'link' | 'radio' | 'checkbox', name: string | RegExp) =>
  page.getByRole(role, { name }).last().click();
const openSearch = (page: Page) => tap(page, 'button', 'What are you looking for?');
const names = (page: Page) => page.getByTestId('plp_listItem_title_text').allTextContents();
const count = async (page: Page) => Number.parseInt(await page.getByTestId('plp_nbhits').innerText(), 10);

test('a shopper searches, narrows and sorts, and finds the list again after looking at a product', async () => {
  const page = await openApp('/in/en');
  await openSearch(page);
  await page.keyboard.type('wome');
  await tap(page, 'link', 'Women');
  await page.getByText('128 Products').waitFor();

  await tap(page, 'button', 'Filter');
  await tap(page, 'button', 'Size');
  await tap(page, 'checkbox', 'M');
  await page.waitForTimeout(500);
  console.log(page.url(), await page.getByRole('button', { name: /See All/ }).innerText());
  await tap(page, 'button', 'Back');
  await tap(page, 'button', 'Price');
  const handle = await page.getByRole('slider', { name: 'Highest price' }).boundingBox();
  console.log(handle);
});
