import { readFileSync } from 'node:fs';
import type axe from 'axe-core';
import type { Page } from 'playwright-core';
import {
  chooseShop,
  loadScenario,
  openApp,
  signIn,
  stopBrowserAndSandbox,
  waitForHomeScreen,
} from '../browser';

const AXE_SCRIPT = readFileSync(require.resolve('axe-core/axe.min.js'), 'utf8');

/**
 * Fails if the page has serious barriers for people with disabilities. Pages of the web shop, which are shown in frames,
 * aren't checked.
 */
async function expectNoAccessibilityErrors(page: Page) {
  await page.evaluate(AXE_SCRIPT);
  const { violations } = await page.evaluate(() =>
    (globalThis as unknown as { axe: typeof axe }).axe.run({ exclude: ['iframe'] }, { iframes: false }),
  );
  const barriers = violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html.slice(0, 200))]);
  expect(barriers).toEqual([]);
}

async function checkHomePageAndSignIn() {
  const page = await openApp();
  // Closes the membership offer if it opens before the whole page has been checked.
  const offer = page.getByRole('dialog').filter({ hasText: '2 steps to' });
  await page.addLocatorHandler(offer, () => page.keyboard.press('Escape'));
  await waitForHomeScreen(page);
  await page.getByTestId('uber_homepage_components_list').hover();
  // The page only renders what is near the screen, so scroll through all of it.
  for (let step = 0; step < 20; step++) await page.mouse.wheel(0, 400);
  await expectNoAccessibilityErrors(page);

  await page.getByRole('tab', { name: 'Favourites' }).click();
  const mobileNumber = '9000000001';
  const continueButton = page.getByRole('button', { name: 'Continue' });
  // Playwright's `hover` waits until the dialog has stopped moving. The focus is already in the dialog's text field.
  await continueButton.hover();
  await page.keyboard.type(mobileNumber);
  await expectNoAccessibilityErrors(page);
  await continueButton.click();
  await page.getByText('Verify with OTP').waitFor();
  await expectNoAccessibilityErrors(page);
}

/** Checks a page once the element with the test ID is visible. */
async function checkPage(path: string, testId: string) {
  const page = await openApp(path);
  await page.getByTestId(testId).first().waitFor();
  await expectNoAccessibilityErrors(page);
}

async function checkFavourites() {
  const page = await openApp('/in/en/search?q=*');
  await page.getByRole('button', { name: 'Favourites' }).click();
  await signIn(page);
  await page.getByTestId('fav_list_card').first().waitFor();
  await expectNoAccessibilityErrors(page);
  await page.getByTestId('fav_list_card_sel_pro_press').first().click();
  await page.getByRole('radio').first().waitFor();
  // The focus moves into the sheet, so that a screen reader reads it out. When the sheet closes, the focus returns.
  await page.locator('[role=dialog]:focus').waitFor();
  await expectNoAccessibilityErrors(page);
  await page.keyboard.press('Escape');
  await page.locator('[data-testid=fav_list_card_sel_pro_press]:focus').waitFor();
}

async function checkReviewToast(productCode: string) {
  const page = await openApp(`/in/en/webviewreviews/${productCode}`);
  const form = page.frameLocator('iframe');
  await form.getByLabel('5 of 5').check();
  await form.getByLabel('Your name').fill('Asha');
  await form.getByLabel('Title').fill('Lovely');
  await form.getByLabel('Your review').fill('Fits well.');
  // The toast closes by itself. On a busy machine, it may close before the click has ended, so wait for both together.
  await Promise.all([
    page.getByRole('alert').waitFor(),
    form.getByRole('button', { name: 'Send review' }).click(),
  ]);
  await expectNoAccessibilityErrors(page);
}

async function checkErrorDialog() {
  await loadScenario('upgrade');
  const page = await openApp();
  // UPDATE opens the app store in a new tab. If this fails, the app shows an error.
  await page.evaluate(() => {
    globalThis.open = () => {
      throw new Error('Blocked');
    };
  });
  await page.getByRole('button', { name: 'UPDATE' }).click();
  const dialog = page.getByRole('dialog', { name: 'Error' });
  await dialog.waitFor();
  await expectNoAccessibilityErrors(page);
  await page.keyboard.press('Escape');
  await dialog.waitFor({ state: 'detached' });
}

/**
 * Checks the most important screens of a shop. Each shop is tested, because it has its own colours. It has its own test
 * file, so that the tests run at the same time.
 *
 * The product must not have a "Shop the look" button. Otherwise, the check may run while the button's tip fades in, when
 * its text has too little contrast.
 */
export function testAccessibility(shop: string, department: string, productCode: string) {
  afterAll(stopBrowserAndSandbox);

  test(`${shop} has no serious accessibility barriers`, async () => {
    chooseShop(shop);
    await loadScenario('favourites');
    // Two pages at a time save time. More would slow each other down, until steps take longer than their timeout.
    await Promise.all([checkHomePageAndSignIn(), checkReviewToast(productCode)]);
    await Promise.all([
      checkPage('/in/en/search?q=*', 'plp_listItem_product_click'),
      checkPage(`/in/en/department/${department}`, 'tabbed_banner_wrapper'),
    ]);
    await Promise.all([checkPage(`/in/en/p/${productCode}`, 'price'), checkFavourites()]);
    await checkErrorDialog();
  });
}
