import { atHome, closeAll, openApp, scenario } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

test('a product opened from a link leads back to the home screen', async () => {
  // Without a look, whose explanation could come up first: Back would only put that away.
  const page = await openApp('/in/en/p/110021');
  await page.getByRole('heading', { name: 'Block-Printed A-Line Kurta' }).waitFor();
  await page.goBack();
  await page.waitForURL((url) => url.pathname === '/in/en');
  await atHome(page);
});
