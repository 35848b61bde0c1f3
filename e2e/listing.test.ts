import type { Page } from 'playwright-core';
import { closeAll, loadScenario, openApp, simulateFault } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(closeAll);

const visitProduct = async (page: Page) => {
  await page.mouse.click(100, 300);
  await page.getByRole('button', { name: 'ADD TO BASKET' }).waitFor();
  await page.goBack();
};

test.each([
  ['offers another try', (page: Page) => page.getByRole('button', { name: 'Try again' }).click()],
  ['goes on by itself after a look at a product', visitProduct],
])('a listing stays when more of it does not come, and %s', async (_, goOn) => {
  const page = await openApp('/in/en/c/women');
  const first = page.getByTestId('plp_listItem_title_text').first();
  const shown = page.getByText(await first.innerText()).first();
  await simulateFault({ match: '&page=3&', status: 503, times: 2 });

  await first.hover();
  const again = page.getByRole('button', { name: 'Try again' });
  while (!(await again.isVisible())) await page.mouse.wheel(0, 500);
  await Promise.all([page.waitForResponse(/category.*&page=3&/), goOn(page)]);
  await again.waitFor({ state: 'detached' });

  while (!(await shown.isVisible())) await page.mouse.wheel(0, -1000);
});

test('filters between the products narrow the listing together', async () => {
  await loadScenario('all-blocks');
  const page = await openApp('/in/en/c/women');
  await page.getByTestId('plp_listItem_title_text').first().hover();
  const strip = page.getByTestId('inline-filter-main-container').first();
  while (!(await strip.isVisible())) await page.mouse.wheel(0, 500);
  await strip.getByRole('checkbox', { name: 'M', exact: true }).click();
  await strip.getByRole('tab', { name: 'Color' }).click();
  await strip.getByRole('checkbox').first().click();
  await strip.getByRole('button', { name: 'Apply Filters' }).click();
  await page.getByRole('button', { name: 'Remove M' }).waitFor();
  expect(await page.getByRole('button', { name: /^Remove / }).count()).toBe(2);
});

test('a listing is found as it was left, even if another was opened over it', async () => {
  const page = await openApp('/in/en/c/women');
  await page.getByTestId('plp_listItem_title_text').first().hover();
  const placeInList = () => page.getByTestId('plpList_main_container').evaluate(({ scrollTop }) => scrollTop);
  while ((await placeInList()) < 3000) await page.mouse.wheel(0, 500);

  await page.getByRole('button', { name: 'Search' }).click();
  // By now the wheel has come to rest.
  const place = await placeInList();
  await page.getByRole('link', { name: 'sneakers' }).click();
  await page.getByTestId('plp_nbhits').nth(1).waitFor();
  await page.goBack();
  // By now it stands among the recent searches too.
  await page.getByRole('link', { name: 'sneakers' }).first().waitFor();
  await Promise.all([page.waitForResponse(/category\?rows/), page.goBack()]);
  expect(await placeInList()).toBe(place);
});
