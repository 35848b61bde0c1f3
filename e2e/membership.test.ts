import { chooseShop, loadScenario, openApp, signIn, stopBrowserAndSandbox } from './browser';

afterAll(stopBrowserAndSandbox);

test('a member renews an expired membership for another year', async () => {
  chooseShop('torvo');
  await loadScenario('membership-over');
  const page = await openApp('/in/en/enroll/membership');
  const tap = (name: string | RegExp) => page.getByRole('button', { name }).click();
  await tap('Login here');
  await signIn(page);
  await page.getByText(/^Your Torvo Valora membership expired/).waitFor();
  await tap('Renew Valora (Expired)');
  await tap('ADD TO BASKET');
  await tap('PROCEED');
  // The member's credit covers the price.
  await tap('PLACE ORDER');
  await page.getByTestId('orderNumberCTA').waitFor();

  await page.goto('/in/en/enroll/membership');
  await page.getByText('Hello Asha').waitFor();
  expect(await page.getByText(/^Renew/).count()).toBe(0);
});
