import type { Page } from 'playwright-core';
import { closeAll, openApp, scenario, signIn } from './browser';

afterAll(closeAll);

const method = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
const total = async (page: Page) =>
  Number(
    (await page.getByTestId('quick_checkout_bottom_section_price_details_price_value').innerText()).slice(1),
  );

/** With a full basket, from the home screen. */
async function openPayment() {
  await scenario('basket-products');
  const page = await openApp();
  await page.getByTestId('login_prompt_login_button').click();
  await signIn(page);
  await page.goto('/in/en/cart');
  await page.getByRole('button', { name: 'PROCEED' }).click();
  await page.getByRole('button', { name: 'CONTINUE', disabled: false }).click();
  await page.getByText('Payment methods').waitFor();
  return page;
}

test.each([
  ['Net Banking', 'HDFC Bank'],
  ['Wallets', 'Paytm'],
  ['UPI', 'Google pay'],
  ['Pay Later', 'Simpl'],
])(
  '%s leads to a bank that asks for the total on the page, and from there to the order',
  async (name, company) => {
    const page = await openPayment();
    await method(page, name).click();
    await page.getByRole('radio', { name: new RegExp(company) }).click();
    const sum = await total(page);
    await page.getByRole('button', { name: name === 'Pay Later' ? 'LINK & PAY' : 'PAY NOW' }).click();
    const bank = page.frameLocator('iframe');
    await bank.getByText(`₹${sum.toLocaleString('en-IN')}.00`).waitFor();
    await bank.getByRole('button', { name: 'Approve', exact: true }).click();
    await page.getByText('Your Order Number is').waitFor();
  },
);

test('a method comes into sight as a whole, though the one that closes above it lifts it', async () => {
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
