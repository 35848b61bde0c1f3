import { atHome, closeAll, openApp, scenario } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

test('a product opened from a link leads back to the home screen', async () => {
  const page = await openApp('/in/en/p/110011');
  await page.getByRole('heading', { name: 'Chikankari Straight Kurta' }).waitFor();
  await page.goBack();
  await page.waitForURL((url) => url.pathname === '/in/en');
  await atHome(page);
});
