import type { Page } from 'playwright-core';
import { closeAll, createPhone, holdResponse, loadScenario, openApp } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(closeAll);

const getLocationBar = (page: Page) => page.getByTestId('personalization_deliver_to_title');
const waitForLocation = (page: Page, place: string) => getLocationBar(page).getByText(place).waitFor();

async function submitPincode(page: Page, pincode: string) {
  await page.getByLabel('Pincode').fill(pincode);
  await page.getByRole('button', { name: 'SUBMIT' }).click();
}
async function choosePincode(page: Page, pincode: string) {
  await getLocationBar(page).click();
  await page.getByRole('button', { name: 'Enter your pincode' }).click();
  await submitPincode(page, pincode);
}

test('a refused pincode changes nothing; the home page follows one that is served', async () => {
  const page = await openApp();
  await choosePincode(page, '999999');
  await page.getByText("We're sorry! This pincode is either invalid or not-serviceable").waitFor();
  expect(await getLocationBar(page).textContent()).toBe('Enable location for a better experience');

  const home = page.waitForRequest(/uberhomepage.*geosegment=WEST/);
  await submitPincode(page, '411001');
  await waitForLocation(page, 'pune 411001');
  await home;
  await page.reload();
  await waitForLocation(page, 'pune 411001');
});

test('the shop delivers to where the phone is', async () => {
  const phone = await createPhone();
  await phone.grantPermissions(['geolocation']);
  await phone.setGeolocation({ latitude: 12.98, longitude: 77.6 });
  const page = await openApp('/', phone);
  await getLocationBar(page).click();
  await page.getByRole('button', { name: 'Share your current location' }).click();
  await waitForLocation(page, 'bengaluru 560001');
});

test('of two quick choices the newest stands, though the older is answered last', async () => {
  const page = await openApp();
  const address = /pincode\/411001/;
  const answer = await holdResponse(page, address);
  const older = page.waitForResponse(address);
  await choosePincode(page, '411001');
  await page.keyboard.press('Escape');
  await choosePincode(page, '600001');
  await waitForLocation(page, 'chennai 600001');
  answer();
  await (await older).finished();
  expect(await getLocationBar(page).textContent()).toBe('Delivering to chennai 600001');
});
