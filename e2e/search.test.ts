import type { Page } from 'playwright-core';
import { closeAll, getReceivedRequests, loadScenario, openApp } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(closeAll);

const tap = (page: Page, role: 'button' | 'link' | 'radio' | 'checkbox', name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).last().click();

async function openSearch(page: Page) {
  await tap(page, 'button', 'What are you looking for?');
  return page.getByRole('textbox');
}

const getProductNames = (page: Page) => page.getByTestId('plp_listItem_title_text').allInnerTexts();

test('a shopper searches, narrows and sorts, and finds the list again after a look at a product', async () => {
  const page = await openApp('/in/en');
  await (await openSearch(page)).pressSequentially('wome');
  await page.getByRole('link', { name: 'Women', exact: true }).press('Enter');

  await tap(page, 'button', 'Filter');
  await tap(page, 'button', 'Size');
  await tap(page, 'checkbox', 'M');
  // What there is to choose from is what the last choice has left.
  const isCounted = () => page.getByText(/See All \d+ Products/).waitFor();
  await isCounted();
  await tap(page, 'button', 'Back');
  await tap(page, 'button', 'Price');
  const highest = page.getByRole('slider', { name: 'Maximum price' });
  const { x = 0, y = 0 } = (await highest.boundingBox()) ?? {};
  await highest.hover();
  await page.mouse.down();
  await page.mouse.move(x - 60, y, { steps: 5 });
  await page.mouse.up();
  await tap(page, 'button', 'Back');
  // These say how many products they leave.
  for (const [facet, value] of [
    ['Discount', /^10%/],
    ['Color', /^olive/],
  ] as const) {
    await tap(page, 'button', facet);
    await isCounted();
    const choice = page.getByText(value);
    const [count] = (await choice.innerText()).match(/(?<=\()\d+/) ?? [];
    await choice.click();
    await page.getByText(`See All ${count} Products`).waitFor();
    await tap(page, 'button', 'Back');
  }
  await tap(page, 'button', 'Close');
  await tap(page, 'button', 'Remove olive');
  await tap(page, 'button', 'Sort');
  await Promise.all([page.waitForResponse(/sort=price%20desc/), tap(page, 'radio', 'Price - High to Low')]);

  // A link to the list shows the same to somebody else.
  const other = await openApp(page.url());
  const count = await other.getByTestId('plp_nbhits').innerText();
  expect(await getProductNames(other)).toEqual(await getProductNames(page));

  const list = page.getByTestId('plpList_main_container');
  const placeInList = () => list.evaluate(({ scrollTop }) => scrollTop);
  const cheapest = page.getByTestId(`product-${Number.parseInt(count, 10)}`).getByRole('link');
  await list.hover();
  while (!(await cheapest.isVisible())) await page.mouse.wheel(0, 500);
  // Tries no more than whether it could: by then the list stands still.
  await cheapest.click({ trial: true });
  const place = await placeInList();
  expect(place).toBeGreaterThan(1000);
  await cheapest.click();
  await page.waitForURL(/\/p\//);
  await page.goBack();
  await cheapest.waitFor();
  expect(await placeInList()).toBe(place);
});

test('typing goes on while the list below, which was scrolled, becomes shorter', async () => {
  const page = await openApp('/in/en');
  // What an open keyboard leaves.
  await page.setViewportSize({ width: 390, height: 500 });
  const field = await openSearch(page);
  await field.fill('shirt');
  const suggestion = page.getByTestId('auto_suggestion_list_item').first();
  await suggestion.hover();
  await page.mouse.wheel(0, 1000);
  await field.focus();
  await page.keyboard.type(' for men', { delay: 100 });
  expect(await field.inputValue()).toBe('shirt for men');
});

test('popular and recent searches look for exactly their term, whatever signs it has', async () => {
  await loadScenario('odd-searches');
  const page = await openApp('/in/en');
  await openSearch(page);
  const terms = ['jackets & coats', '50% off', 'dress + belt', 'office shirt?', 'कुर्ता'];
  for (const term of terms) {
    await tap(page, 'link', term);
    await page.getByTestId('plp_nbhits').waitFor();
    await page.goBack();
  }
  const recent = page.getByTestId('recent_search_list_item');
  await recent.nth(terms.length - 1).waitFor();
  expect(await recent.allInnerTexts()).toEqual(terms.toReversed());
  await recent.last().click();
  await page.getByTestId('plp_nbhits').waitFor();

  const requests: { url: string }[] = await getReceivedRequests('/search?');
  expect(requests.map(({ url }) => new URL(url).searchParams.get('q'))).toEqual([...terms, terms[0]]);
});
