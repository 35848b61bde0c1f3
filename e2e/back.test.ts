import { closeAll, openApp, scenario } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

test('a product opened from a link leads back to the home screen', async () => {
  const page = await openApp('/in/en/p/123');
  const shown = page.frameLocator('iframe').last();
  await shown.getByText('/in/en/p/123').waitFor();
  await shown.getByText('next').click();
  await shown.getByText('/in/en/next').waitFor();
  await page.goBack();
  await page.waitForURL((url) => url.pathname === '/in/en');
  await shown.getByText('/in/en', { exact: true }).waitFor();
});
