import type { Page } from 'playwright-core';
import {
  getReceivedRequests,
  openCheckout,
  simulateFault,
  stopBrowserAndSandbox,
  waitUntilTappable,
} from './browser';

afterAll(stopBrowserAndSandbox);

const continueToPayment = async (page: Page) => {
  await page.getByRole('button', { name: 'CONTINUE', disabled: false }).click();
  await page.getByText('Payment methods').waitFor();
};
const openSection = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
const getSentBodies = async (match: string) =>
  (await getReceivedRequests(match)).map(({ body }: { body: string }) => JSON.parse(body));

test('if saving a new address fails, the shopper can retry without typing it again', async () => {
  const page = await openCheckout('checkout-no-address');
  await page.getByLabel('Full Name').fill('Meera Kumar');
  await page.getByLabel('Mobile number').fill('+91 98765 43210');
  await page.getByLabel('Pincode').fill('560038');
  await page.getByLabel('City').and(page.locator('[value=Bengaluru]')).waitFor();
  // The focus must return to this field. Otherwise, Safari's Tab key would go to the top of the page.
  await page.getByLabel('Pincode').and(page.locator(':focus')).waitFor();
  await page.getByLabel('Building name or number').fill('12 Lake View');
  await page.getByLabel('Street name or number').fill('6th Cross');
  await simulateFault({ match: 'addresses?', status: 500 });
  const addButton = page.getByRole('button', { name: 'ADD ADDRESS', disabled: false });
  await addButton.click();
  await page.getByRole('button', { name: 'OK' }).click();
  await addButton.click();
  await page.getByRole('radio', { name: /^Meera Kumar.*Bengaluru, Karnataka 560038/s }).waitFor();
  await continueToPayment(page);
});

test('if the shopper changes the delivery several times, the last choice is used', async () => {
  const page = await openCheckout('checkout-many-addresses');
  await simulateFault({ match: 'cp/pincode', delayMs: 1000 });
  await page.getByRole('radio', { name: /Faridabad/ }).click();
  await continueToPayment(page);
  await page.goBack();

  // When this section opens, the long list of addresses above it closes. The section must stay on the screen.
  await page.setViewportSize({ width: 360, height: 560 });
  await openSection(page, 'Pick from nearby store');
  await waitUntilTappable(page.getByText('Pick from nearby store'));
  await page.getByRole('button', { name: 'Search by city' }).click();
  await page.getByRole('button', { name: 'Select store' }).first().click();
  await continueToPayment(page);
  await page.goBack();

  await openSection(page, 'Home Delivery');
  await continueToPayment(page);
  const faridabad = expect.objectContaining({ postalCode: '121001' });
  expect(await getSentBodies('billingDetails')).toEqual([faridabad, faridabad]);
  expect(await getSentBodies('addClickCollect')).toEqual([
    expect.objectContaining({ mobileNumber: '9876543210' }),
  ]);
});
