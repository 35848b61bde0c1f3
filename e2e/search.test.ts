import type { Page } from 'playwright-core';
import {
  getReceivedRequests,
  holdRequests,
  loadScenario,
  openApp,
  signIn,
  stopBrowserAndSandbox,
} from './browser';

beforeEach(() => loadScenario('default'));
afterAll(stopBrowserAndSandbox);

const tap = (page: Page, role: 'button' | 'link' | 'radio' | 'checkbox', name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).last().click();

async function openSearch(page: Page) {
  await tap(page, 'button', 'What are you looking for?');
  return page.getByRole('textbox');
}

const getProductNames = (page: Page) => page.getByTestId('plp_listItem_title_text').allInnerTexts();

test('search results can be filtered and sorted, and stay in place while a product is open', async () => {
  const page = await openApp('/in/en');
  await (await openSearch(page)).pressSequentially('wome');
  await page.getByRole('link', { name: 'Women', exact: true }).press('Enter');

  await tap(page, 'button', 'Filter');
  await tap(page, 'button', 'Size');
  await tap(page, 'checkbox', 'M');
  // Each choice shortens the other lists of filters. So wait until the products have been counted.
  const waitForCount = () => page.getByText(/See All \d+ Products/).waitFor();
  await waitForCount();
  await tap(page, 'button', 'Back');
  await tap(page, 'button', 'Price');
  const maximumPrice = page.getByRole('slider', { name: 'Maximum price' });
  const { x = 0, y = 0 } = (await maximumPrice.boundingBox()) ?? {};
  await maximumPrice.hover();
  await page.mouse.down();
  await page.mouse.move(x - 60, y, { steps: 5 });
  await page.mouse.up();
  await tap(page, 'button', 'Back');
  // The number behind each of these filters must be that of the products that remain.
  for (const [facet, value] of [
    ['Discount', /^10%/],
    ['Color', /^olive/],
  ] as const) {
    await tap(page, 'button', facet);
    await waitForCount();
    const filter = page.getByText(value);
    const [count] = (await filter.innerText()).match(/(?<=\()\d+/) ?? [];
    await filter.click();
    await page.getByText(`See All ${count} Products`).waitFor();
    await tap(page, 'button', 'Back');
  }
  await tap(page, 'button', 'Close');
  await tap(page, 'button', 'Remove olive');
  await tap(page, 'button', 'Sort');
  await Promise.all([page.waitForResponse(/sort=price%20desc/), tap(page, 'radio', 'Price - High to Low')]);

  // Another shopper who opens the same URL sees the same products.
  const otherPage = await openApp(page.url());
  const count = await otherPage.getByTestId('plp_nbhits').innerText();
  expect(await getProductNames(otherPage)).toEqual(await getProductNames(page));

  const list = page.getByTestId('plpList_main_container');
  const getScrollPosition = () => list.evaluate(({ scrollTop }) => scrollTop);
  const lastProduct = page.getByTestId(`product-${Number.parseInt(count, 10)}`).getByRole('link');
  await list.hover();
  while (!(await lastProduct.isVisible())) await page.mouse.wheel(0, 500);
  // With `trial`, Playwright doesn't click, but waits until the list has stopped scrolling.
  await lastProduct.click({ trial: true });
  const before = await getScrollPosition();
  expect(before).toBeGreaterThan(1000);
  await lastProduct.click();
  await page.waitForURL(/\/p\//);
  await page.goBack();
  await lastProduct.waitFor();
  expect(await getScrollPosition()).toBe(before);
});

test("typing isn't interrupted when the scrolled list of suggestions becomes shorter", async () => {
  const page = await openApp('/in/en');
  // This is the height of the page while the keyboard is open.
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

test("the popular searches don't move when the recently viewed products arrive", async () => {
  const page = await openApp();
  await page.getByTestId('login_prompt_login_button').click();
  await signIn(page);
  const releaseRequest = await holdRequests(page, /pageType=HOME/);
  await openSearch(page);
  const searches = page.getByTestId('popular_searches_main_container');
  const positionBefore = await searches.boundingBox();
  releaseRequest();
  await page.getByTestId('product_carousel_container_recentlyViewed').waitFor();
  expect(await searches.boundingBox()).toEqual(positionBefore);
});

test('special characters in popular and recent searches are sent as they are', async () => {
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
