import { closeAll, openApp, scenario } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

test('Escape and Back close the uppermost of what may be closed, and leave the screen below', async () => {
  const page = await openApp('/in/en/p/123');
  const number = page.getByLabel('Mobile Number');
  const proceed = page.getByRole('button', { name: 'Continue' });
  await page.getByRole('button', { name: 'Favourites' }).click();

  await number.fill('9000000013');
  await proceed.click();
  await page.getByRole('button', { name: 'Okay' }).waitFor();
  await page.goBack();
  await page.getByRole('button', { name: 'Okay' }).waitFor({ state: 'detached' });
  // Only its cross closes the form.
  await page.keyboard.press('Escape');

  await number.fill('9000000001');
  await proceed.click();
  await page.getByText('sent to +919000000001').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(new URL(page.url()).pathname).toBe('/in/en/p/123');
});
