import type { Page } from 'playwright-core';
import {
  chooseShop,
  closeAll,
  getReceivedRequests,
  getSdkEvents,
  holdResponse,
  openCheckout,
} from './browser';

afterEach(closeAll);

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

/** At the bank, or at whoever else pays. */
async function approvePayment(page: Page, sum: string) {
  const web = page.frameLocator('iframe');
  await web.getByText(`₹${sum}.00`).waitFor();
  await web.getByRole('button', { name: 'Approve', exact: true }).click();
}

async function checkOrder(page: Page, sum: string) {
  await page.getByTestId('orderNumberCTA').click();
  await page
    .frameLocator('iframe')
    .locator('dd.total', { hasText: `₹${sum}` })
    .waitFor();
  await page.goto('/in/en/cart');
  await page.getByText(/^Choose from the departments/).waitFor();
}

/** Each way of paying in another shop: what is to be tapped, one after the other. */
test.each<[shop: string, method: string, taps: (RegExp | string)[]]>([
  ['auralis', 'Net Banking', [/HDFC Bank/, 'PAY NOW']],
  ['torvo', 'Wallets', [/Paytm/, 'PAY NOW']],
  ['torvo', 'Cash On Delivery', ['PLACE ORDER']],
  ['nesterra', 'UPI', [/Google pay/, 'PAY NOW']],
  ['pemmi', 'Pay Later', [/Simpl/, 'LINK & PAY']],
])('%s: by %s to an order that costs what the page said, and an empty basket', async (shop, name, taps) => {
  chooseShop(shop);
  const page = await openPayment();
  await getPaymentMethod(page, name).click();
  await page.getByRole('button', { name: new RegExp(`^${name}`), expanded: true }).waitFor();
  const sum = (await readTotal(page)).toLocaleString('en-IN');
  for (const tap of taps) {
    await page.getByRole(typeof tap === 'string' ? 'button' : 'radio', { name: tap }).click();
  }
  if (name !== 'Cash On Delivery') await approvePayment(page, sum);
  await checkOrder(page, sum);
});

const CARD_NUMBER = '4111111111111111';
const typeCard = async (page: Page) => {
  await page.getByLabel('Card Number').fill('4111 1111 1111 1111');
  await page.getByLabel('Name on Card').fill('Asha Menon');
  await page.getByLabel('Expiry MM/YY').pressSequentially('1239');
  await page.getByLabel('CVV', { exact: true }).fill('739');
  // It closes dialogs, and here is none.
  await page.keyboard.press('Escape');
};
const chooseOption = async (page: Page, picker: string, option: RegExp) => {
  await page.getByRole('button', { name: picker }).click();
  await page.getByRole('radio', { name: option }).click();
};

test.each<[shop: string, how: string, offer: number, basket: string, enter: (page: Page) => Promise<void>]>([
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
])('%s: with %s to an order, and nobody but the bank has seen the card', async (...row) => {
  const [shop, , offer, basket, enter] = row;
  chooseShop(shop);
  const page = await openPayment(basket);
  const said: string[] = [];
  page.on('console', (message) => said.push(message.text()));
  const before = await readTotal(page);
  await enter(page);
  if (offer) await page.getByText(`Instant Bank offer ₹${offer} applied successfully`).waitFor();
  expect(await readTotal(page)).toBe(before - offer);
  const sum = (before - offer).toLocaleString('en-IN');
  await page.getByRole('button', { name: 'PAY NOW' }).click();
  await approvePayment(page, sum);
  await checkOrder(page, sum);

  const seen = JSON.stringify([said, await getReceivedRequests(''), await getSdkEvents('')]);
  expect(seen).toContain('preparePaymentTransactionRequest');
  expect(seen).not.toContain(CARD_NUMBER);
  expect(seen).not.toContain(btoa(CARD_NUMBER).replace(/=+$/, ''));
  expect(seen).not.toMatch(/cvv\W+\d/i);
});

/** The bank has approved, but the line was lost before it could say so. */
test.each<[then: string, act: (page: Page) => Promise<unknown>, orderIsShown: boolean]>([
  ['Back is pressed', (page) => page.goBack(), true],
  ['the app is closed and opened again', (page) => page.goto('/in/en/cart'), false],
])('the order stands when the app hears nothing of it and %s', async (_, act, orderIsShown) => {
  chooseShop('auralis');
  const page = await openPayment();
  await getPaymentMethod(page, 'Net Banking').click();
  await page.getByRole('radio', { name: /HDFC/ }).click();
  // Before that, the code of the bank's page gets lost, and is asked for again.
  await page.route(/BankPage/, (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: 'PAY NOW' }).click();
  const web = page.frameLocator('iframe');
  await web.getByRole('button', { name: 'Approve, and lose the line' }).click();
  await web.getByText('No connection').waitFor();
  await act(page);
  if (orderIsShown) await page.getByTestId('orderNumberCTA').waitFor();
  else await page.getByText(/^Choose from the departments/).waitFor();
});

test('points and a gift card pay for everything, and nobody else learns the card', async () => {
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
  const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));
  const told = JSON.stringify([await getReceivedRequests(''), await getSdkEvents('')]);
  expect(kept + told).not.toMatch(/6003510000004839|"123456"/);
  await page.getByTestId('orderNumberCTA').click();
  await page.frameLocator('iframe').locator('dd.total', { hasText: '₹0' }).waitFor();
});

test('a method comes into sight as a whole, though the one above it closes and offers come meanwhile', async () => {
  chooseShop('auralis');
  const page = await openCheckout('basket-products');
  const offersCome = await holdResponse(page, /offers\/bank/);
  // A new start knows of none.
  await page.goto('/in/en/cart');
  await page.getByRole('button', { name: 'PROCEED' }).click();
  await goToPayment(page);
  await getPaymentMethod(page, 'Net Banking').click();
  await page.getByRole('radio', { name: /HDFC/ }).waitFor();
  const payLater = getPaymentMethod(page, 'Pay Later');
  await payLater.evaluate((row) => row.scrollIntoView({ block: 'end' }));
  await payLater.click();
  await page.getByRole('radio', { name: /Monsoon Later/ }).waitFor();
  offersCome();
  await page.getByTestId('keyboard_aware_scroll_view').getByText('Bank Offers').waitFor();
  await page.waitForFunction(() => {
    const box = (id: string, text = '') =>
      [...document.querySelectorAll(`[data-testid=${id}]`)]
        .find(({ textContent }) => textContent?.startsWith(text))
        ?.getBoundingClientRect() ?? new DOMRect();
    const row = box('PAYMENT_PAGE_ACCORDIAN_VIEW', 'Pay Later');
    const page = box('checkout_body_section_container');
    return row.height > 200 && row.top >= page.top && row.bottom <= page.bottom;
  });
});
