import { closeAll, openApp, scenario } from './browser';

beforeEach(() => scenario('default'));
afterAll(closeAll);

test('a build that is too old is stopped at the upgrade screen', async () => {
  await scenario('upgrade');
  const page = await openApp();
  await page.getByText('This version can no longer shop with us.').waitFor();
});
