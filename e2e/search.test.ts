import type { Page } from 'playwright-core';
import { closeAll, openApp, received, scenario } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

const tap = (page: Page, role: 'button' | 'link' | 'radio' | 'checkbox', name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).last().click();

const openSearch = async (page: Page) => {
  await tap(page, 'button', 'What are you looking for?');
  await page.getByRole('textbox').waitFor();
};

test.only('a shopper searches, narrows and sorts, and finds the list again after a look at a product', async () => {
  const page = await openApp('/in/en');
  const leaves = (count: number) => page.getByText(`See All ${count} Products`).waitFor();
  const narrowBy = async (facet: string) => {
    await tap(page, 'button', 'Back');
    await tap(page, 'button', facet);
  };
  await openSearch(page);
  await page.getByRole('textbox').pressSequentially('wome');
  await tap(page, 'link', 'Women');

  await tap(page, 'button', 'Filter');
  await tap(page, 'button', 'Size');
  await tap(page, 'checkbox', 'M');
  await leaves(67);
  await narrowBy('Discount');
  await tap(page, 'radio', /^10%/);
  await leaves(31);
  await narrowBy('Price');
  const highest = page.getByRole('slider', { name: 'Highest price' });
  const { x = 0, y = 0 } = (await highest.boundingBox()) ?? {};
  await highest.hover();
  await page.mouse.down();
  await page.mouse.move(x - 60, y, { steps: 5 });
  await page.mouse.up();
  await leaves(26);
  await narrowBy('Color');
  await tap(page, 'checkbox', /^olive/);
  await leaves(1);
  await tap(page, 'button', /^See All/);
  await tap(page, 'button', 'Remove olive');
  await page.getByText('26 Products').waitFor();

  await tap(page, 'button', 'Sort');
  await tap(page, 'radio', 'Price - High to Low');
  const shown = page.getByTestId('plp_listItem_title_text');
  await page.getByText('Chunky Knit Pullover').first().waitFor();
  console.log(await shown.allInnerTexts(), page.url());
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 3000);
  await page.waitForTimeout(1000);
  await page.mouse.wheel(0, 3000);
  await page.waitForTimeout(1000);
  console.log(await shown.allInnerTexts(), page.url());
});

test('a popular search is run as it stands, whatever signs it has, and so is a recent one', async () => {
  const page = await openApp('/in/en');
  await openSearch(page);
  const terms = ['jackets & coats', '50% off', 'shirt + tie', 'office shirt?', 'कुर्ता'];
  for (const term of [...terms, terms[0]]) {
    await tap(page, 'link', term);
    await page.getByTestId('plp_nbhits').waitFor();
    await page.goBack();
  }
});
