import type { Page } from 'playwright-core';
import {
  chooseShop,
  getReceivedRequests,
  getSdkEvents,
  holdRequests,
  openCheckout,
  stopBrowserAndSandbox,
} from './browser';

afterEach(stopBrowserAndSandbox);

const getPaymentMethod = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name}`) });
const readTotal = async (page: Page) =>
  Number(
    (await page.getByTestId('quick_checkout_bottom_section_price_details_price_value').innerText()).slice(1),
  );

async function goToPayment(page: Page) {
  await page.getByRole('button', { name: 'CONTINUE', disabled: false }).click();
  await page.getByText('Payment methods').waitFor();
  return page;
}
const openPayment = async (basket = 'basket-products') => goToPayment(await openCheckout(basket));

/** Approves the payment on the page of the bank, wallet or lender. */
async function approvePayment(page: Page, total: string) {
  const bankPage = page.frameLocator('iframe');
  await bankPage.getByText(`₹${total}.00`).waitFor();
  await bankPage.getByRole('button', { name: 'Approve', exact: true }).click();
}

/** Checks that the order has this total, and that the basket is empty. */
async function checkOrder(page: Page, total: string) {
  await page.getByTestId('orderNumberCTA').click();
  await page
    .frameLocator('iframe')
    .locator('dd.total', { hasText: `₹${total}` })
    .waitFor();
  await page.goto('/in/en/cart');
  await page.getByText(/^Choose from the departments/).waitFor();
}

/** Each payment method in one shop, with what the shopper taps. */
test.each<[shop: string, method: string, taps: (RegExp | string)[]]>([
  ['auralis', 'Net Banking', [/HDFC Bank/, 'PAY NOW']],
  ['torvo', 'Wallets', [/Paytm/, 'PAY NOW']],
  ['torvo', 'Cash On Delivery', ['PLACE ORDER']],
  ['nesterra', 'UPI', [/Google pay/, 'PAY NOW']],
  ['pemmi', 'Pay Later', [/Simpl/, 'LINK & PAY']],
])('%s: an order paid by %s has the total shown in the checkout', async (shop, name, taps) => {
  chooseShop(shop);
  const page = await openPayment();
  await getPaymentMethod(page, name).click();
  await page.getByRole('button', { name: new RegExp(`^${name}`), expanded: true }).waitFor();
  const total = (await readTotal(page)).toLocaleString('en-IN');
  for (const tap of taps) {
    await page.getByRole(typeof tap === 'string' ? 'button' : 'radio', { name: tap }).click();
  }
  if (name !== 'Cash On Delivery') await approvePayment(page, total);
  await checkOrder(page, total);
});

const CARD_NUMBER = '4111111111111111';
const typeCard = async (page: Page) => {
  await page.getByLabel('Card Number').fill('4111 1111 1111 1111');
  await page.getByLabel('Name on Card').fill('Asha Menon');
  await page.getByLabel('Expiry MM/YY').pressSequentially('1239');
  await page.getByLabel('CVV', { exact: true }).fill('739');
  // Escape closes dialogs. No dialog is open here, so it must do nothing.
  await page.keyboard.press('Escape');
};
const chooseOption = async (page: Page, picker: string, option: RegExp) => {
  await page.getByRole('button', { name: picker }).click();
  await page.getByRole('radio', { name: option }).click();
};

test.each<
  [shop: string, method: string, discount: number, scenario: string, enterCard: (page: Page) => Promise<void>]
>([
  [
    'auralis',
    'a saved card',
    750,
    'basket-reward-points',
    async (page) => {
      await page.getByRole('radio', { name: /VISA|Credit card/ }).click();
      await page.getByLabel('CVV', { exact: true }).fill('739');
    },
  ],
  [
    'nesterra',
    'a new card',
    750,
    'basket-reward-points',
    async (page) => {
      await page.getByRole('button', { name: 'Add a new card' }).click();
      await typeCard(page);
    },
  ],
  ['torvo', 'their first card', 750, 'payment-new-card', typeCard],
  [
    'pemmi',
    'instalments',
    0,
    'basket-reward-points',
    async (page) => {
      await getPaymentMethod(page, 'EMI').click();
      await chooseOption(page, 'Choose your bank', /Banyan/);
      await chooseOption(page, 'EMI duration', /^6 months/);
      await typeCard(page);
    },
  ],
])('%s: an order is paid with %s, and only the bank gets the card data', async (...row) => {
  const [shop, , discount, scenario, enterCard] = row;
  chooseShop(shop);
  const page = await openPayment(scenario);
  const consoleTexts: string[] = [];
  page.on('console', (message) => consoleTexts.push(message.text()));
  const totalBefore = await readTotal(page);
  await enterCard(page);
  if (discount) await page.getByText(`Instant Bank offer ₹${discount} applied successfully`).waitFor();
  expect(await readTotal(page)).toBe(totalBefore - discount);
  const total = (totalBefore - discount).toLocaleString('en-IN');
  await page.getByRole('button', { name: 'PAY NOW' }).click();
  await approvePayment(page, total);
  await checkOrder(page, total);

  const sentData = JSON.stringify([consoleTexts, await getReceivedRequests(''), await getSdkEvents('')]);
  expect(sentData).toContain('preparePaymentTransactionRequest');
  expect(sentData).not.toContain(CARD_NUMBER);
  expect(sentData).not.toContain(btoa(CARD_NUMBER).replace(/=+$/, ''));
  expect(sentData).not.toMatch(/cvv\W+\d/i);
});

/** In these tests, the bank approves the payment, but the connection is lost before the app gets the result. */
test.each<[action: string, act: (page: Page) => Promise<unknown>, isOrderShown: boolean]>([
  ['a press of Back', (page) => page.goBack(), true],
  ['a restart of the app', (page) => page.goto('/in/en/cart'), false],
])('after a lost connection and %s, the app finds the paid order', async (_, act, isOrderShown) => {
  chooseShop('auralis');
  const page = await openPayment();
  await getPaymentMethod(page, 'Net Banking').click();
  await page.getByRole('radio', { name: /HDFC/ }).click();
  // The code of the bank's page fails to load at first, so the app loads it again.
  await page.route(/BankPage/, (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: 'PAY NOW' }).click();
  const bankPage = page.frameLocator('iframe');
  await bankPage.getByRole('button', { name: 'Approve, then drop the connection' }).click();
  await bankPage.getByText('No connection').waitFor();
  await act(page);
  if (isOrderShown) await page.getByTestId('orderNumberCTA').waitFor();
  else await page.getByText(/^Choose from the departments/).waitFor();
});

test('an order can be paid with points and a gift card, whose number stays secret', async () => {
  chooseShop('nesterra');
  const page = await openPayment();
  await getPaymentMethod(page, 'Kelvara Reward Points').click();
  await page.getByLabel('KVZ Points').fill('200');
  await page.getByRole('button', { name: 'Apply' }).click();
  await page.getByText(/^YAY! You applied 200 KVZ points/).waitFor();
  await getPaymentMethod(page, 'Have a Gift Card').click();
  await page.getByLabel('Gift card number').fill('6003 5100 0000 4839');
  await page.getByLabel('Pin').fill('123456');
  await page.getByRole('button', { name: 'APPLY', exact: true }).click();
  await page.getByText('Giftcode applied').waitFor();
  expect(await readTotal(page)).toBe(0);
  await page.getByRole('button', { name: 'PLACE ORDER' }).click();
  await page.getByTestId('orderNumberCTA').waitFor();
  const storedData = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));
  const sentData = JSON.stringify([await getReceivedRequests(''), await getSdkEvents('')]);
  expect(storedData + sentData).not.toMatch(/6003510000004839|"123456"/);
  await page.getByTestId('orderNumberCTA').click();
  await page.frameLocator('iframe').locator('dd.total', { hasText: '₹0' }).waitFor();
});

test('an opened payment method is fully visible, even if the page changes above it', async () => {
  chooseShop('auralis');
  const page = await openCheckout('basket-products');
  const releaseOffers = await holdRequests(page, /offers\/bank/);
  // Start the app again, because it has already loaded the offers.
  await page.goto('/in/en/cart');
  await page.getByRole('button', { name: 'PROCEED' }).click();
  await goToPayment(page);
  await getPaymentMethod(page, 'Net Banking').click();
  await page.getByRole('radio', { name: /HDFC/ }).waitFor();
  const payLater = getPaymentMethod(page, 'Pay Later');
  await payLater.evaluate((row) => row.scrollIntoView({ block: 'end' }));
  await payLater.click();
  await page.getByRole('radio', { name: /Monsoon Later/ }).waitFor();
  releaseOffers();
  await page.getByTestId('keyboard_aware_scroll_view').getByText('Bank Offers').waitFor();
  await page.waitForFunction(() => {
    const getBox = (id: string, text = '') =>
      [...document.querySelectorAll(`[data-testid=${id}]`)]
        .find(({ textContent }) => textContent?.startsWith(text))
        ?.getBoundingClientRect() ?? new DOMRect();
    const method = getBox('PAYMENT_PAGE_ACCORDIAN_VIEW', 'Pay Later');
    const visiblePart = getBox('checkout_body_section_container');
    const isOpen = method.height > 200;
    return isOpen && method.top >= visiblePart.top && method.bottom <= visiblePart.bottom;
  });
});
