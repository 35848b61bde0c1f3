import type { Page } from 'playwright-core';
import { createPhone, holdRequests, loadScenario, openApp, stopBrowserAndSandbox } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(stopBrowserAndSandbox);

const getLocationBar = (page: Page) => page.getByTestId('personalization_deliver_to_title');
const waitForLocation = (page: Page, location: string) => getLocationBar(page).getByText(location).waitFor();

async function submitPincode(page: Page, pincode: string) {
  await page.getByLabel('Pincode').fill(pincode);
  await page.getByRole('button', { name: 'SUBMIT' }).click();
}
async function choosePincode(page: Page, pincode: string) {
  await getLocationBar(page).click();
  await page.getByRole('button', { name: 'Enter your pincode' }).click();
  await submitPincode(page, pincode);
}

test('an invalid pincode changes nothing, and a valid one changes the home page', async () => {
  const page = await openApp();
  await choosePincode(page, '999999');
  await page.getByText("We're sorry! This pincode is either invalid or not-serviceable").waitFor();
  expect(await getLocationBar(page).textContent()).toBe('Enable location for a better experience');

  const homePageRequest = page.waitForRequest(/uberhomepage.*geosegment=WEST/);
  await submitPincode(page, '411001');
  await waitForLocation(page, 'pune 411001');
  await homePageRequest;
  await page.reload();
  await waitForLocation(page, 'pune 411001');
});

test("the phone's position sets the delivery location", async () => {
  const phone = await createPhone();
  await phone.grantPermissions(['geolocation']);
  await phone.setGeolocation({ latitude: 12.98, longitude: 77.6 });
  const page = await openApp('/', phone);
  await getLocationBar(page).click();
  await page.getByRole('button', { name: 'Share your current location' }).click();
  await waitForLocation(page, 'bengaluru 560001');
});

test('the last chosen pincode counts, even if the response to an earlier one arrives later', async () => {
  const page = await openApp();
  const url = /pincode\/411001/;
  const releaseRequests = await holdRequests(page, url);
  const olderResponse = page.waitForResponse(url);
  await choosePincode(page, '411001');
  await page.keyboard.press('Escape');
  await choosePincode(page, '600001');
  await waitForLocation(page, 'chennai 600001');
  releaseRequests();
  await (await olderResponse).finished();
  expect(await getLocationBar(page).textContent()).toBe('Delivering to chennai 600001');
});
