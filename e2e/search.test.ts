import type { Page } from 'playwright-core';
import { closeAll, openApp, received, scenario } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

type Role = 'button' | 'link' | 'radio' | 'checkbox';

const tap = (page: Page, role: Role, name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).last().click();
const openSearch = (page: Page) => tap(page, 'button', 'What are you looking for?');
const names = (page: Page) => page.getByTestId('plp_listItem_title_text').allTextContents();

test('a shopper searches, narrows and sorts, and finds the list again after a look at a product', async () => {
  const page = await openApp('/in/en');
  page.setDefaultTimeout(8000);
  const leaves = (count: number) => page.getByText(`See All ${count} Products`).waitFor();
  await openSearch(page);
  await page.getByRole('textbox').pressSequentially('wome');
  await tap(page, 'link', 'Women');

  await tap(page, 'button', 'Filter');
  await tap(page, 'button', 'Size');
  await tap(page, 'checkbox', 'M');
  await leaves(67);
  await tap(page, 'button', 'Back');
  await tap(page, 'button', 'Price');
  const slider = page.getByRole('slider', { name: 'Highest price' });
  await slider.hover();
  await page.mouse.down();
  await page.mouse.move(250, 110, { steps: 5 });
  await page.mouse.up();
  await page.waitForTimeout(500);
  console.log(page.url(), await page.getByRole('button', { name: /See All/ }).innerText());
  await tap(page, 'button', 'Back');
  await tap(page, 'button', 'Discount');
  await tap(page, 'radio', /^10%/);
  await page.waitForTimeout(500);
  console.log(page.url(), await page.getByRole('button', { name: /See All/ }).innerText());
  await tap(page, 'button', 'Back');
  await tap(page, 'button', 'Color');
  await tap(page, 'checkbox', /^olive/);
  await page.waitForTimeout(500);
  console.log(page.url(), await page.getByRole('button', { name: /See All/ }).innerText());
  await tap(page, 'button', /^See All/);
  await tap(page, 'button', 'Remove olive');
  await page.waitForTimeout(500);
  await tap(page, 'button', 'Sort');
  await tap(page, 'radio', 'Price - Low to High');
  await page.waitForTimeout(500);
  console.log(await names(page));
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 3000);
  await page.waitForTimeout(500);
  await page.mouse.wheel(0, 1000);
  await page.waitForTimeout(500);
  console.log(await names(page));
  await page.screenshot({ path: '/tmp/search/e.png' });
  await page.getByTestId('plp_listItem_title_text').nth(4).click();
  await page.waitForTimeout(1500);
  await page.screenshot({ path: '/tmp/search/e2.png' });
  await page.goBack();
  await page.waitForTimeout(1000);
  await page.screenshot({ path: '/tmp/search/e3.png' });
});
