import type { Page } from 'playwright-core';
import { closeAll, enterShop, openCheckout, received, sdkEvents } from './browser';

afterEach(closeAll);

const method = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
const total = async (page: Page) =>
  Number(
    (await page.getByTestId('quick_checkout_bottom_section_price_details_price_value').innerText()).slice(1),
  );

async function openPayment() {
  const page = await openCheckout('basket-products');
  await page.getByRole('button', { name: 'CONTINUE', disabled: false }).click();
  await page.getByText('Payment methods').waitFor();
  return page;
}

/** Each way of paying in another shop: what is to be tapped, one after the other. */
test.each<[shop: string, method: string, taps: (RegExp | string)[]]>([
  ['auralis', 'Net Banking', [/HDFC Bank/, 'PAY NOW']],
  ['torvo', 'Wallets', [/Paytm/, 'PAY NOW']],
  ['torvo', 'Cash On Delivery', ['PLACE ORDER']],
  ['nesterra', 'UPI', [/Google pay/, 'PAY NOW']],
  ['pemmi', 'Pay Later', [/Simpl/, 'LINK & PAY']],
])('%s: by %s to an order that costs what the page said, and an empty basket', async (shop, name, taps) => {
  enterShop(shop);
  const page = await openPayment();
  await method(page, name).click();
  await page.getByRole('button', { name: new RegExp(`^${name}`), expanded: true }).waitFor();
  const sum = (await total(page)).toLocaleString('en-IN');
  for (const tap of taps) {
    await page.getByRole(typeof tap === 'string' ? 'button' : 'radio', { name: tap }).click();
  }
  const web = page.frameLocator('iframe');
  if (name !== 'Cash On Delivery') {
    await web.getByText(`₹${sum}.00`).waitFor();
    await web.getByRole('button', { name: 'Approve', exact: true }).click();
  }
  await page.getByTestId('orderNumberCTA').click();
  await web.locator('dd.total', { hasText: `₹${sum}` }).waitFor();
  await page.goto('/in/en/cart');
  await page.getByText(/^Choose from the departments/).waitFor();
});

test('points and a gift card pay for everything, and nobody else learns the card', async () => {
  enterShop('nesterra');
  const page = await openPayment();
  await method(page, 'Kelvara Reward Points').click();
  await page.getByLabel('KVZ Points').fill('200');
  await page.getByRole('button', { name: 'Apply' }).click();
  await page.getByText(/^YAY! You applied 200 KVZ points/).waitFor();
  await method(page, 'Have a Gift Card').click();
  await page.getByLabel('Gift card number').fill('6003 5100 0000 4839');
  await page.getByLabel('Pin').fill('123456');
  await page.getByRole('button', { name: 'APPLY', exact: true }).click();
  await page.getByText('Giftcode applied').waitFor();
  expect(await total(page)).toBe(0);
  await page.getByRole('button', { name: 'PLACE ORDER' }).click();
  await page.getByTestId('orderNumberCTA').waitFor();
  const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));
  const told = JSON.stringify([await received(''), await sdkEvents('')]);
  expect(kept + told).not.toMatch(/6003510000004839|"123456"/);
  await page.getByTestId('orderNumberCTA').click();
  await page.frameLocator('iframe').locator('dd.total', { hasText: '₹0' }).waitFor();
});

test('a method comes into sight as a whole, though the one that closes above it lifts it', async () => {
  enterShop('auralis');
  const page = await openPayment();
  await method(page, 'Net Banking').click();
  await page.getByRole('radio', { name: /HDFC/ }).waitFor();
  const payLater = method(page, 'Pay Later');
  await payLater.evaluate((row) => row.scrollIntoView({ block: 'end' }));
  await payLater.click();
  await page.getByRole('radio', { name: /Monsoon Later/ }).waitFor();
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
