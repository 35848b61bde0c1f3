import { createPhone, loadScenario, stopBrowserAndSandbox } from './browser';

beforeEach(() => loadScenario('default'));
afterAll(stopBrowserAndSandbox);

test('a message in the inbox opens its page, and is still marked as read after a reload', async () => {
  const phone = await createPhone();
  const page = await phone.newPage();
  const message = page.getByRole('button', { name: /2\d{3}\s*Saree o’clock/ });
  const unread = page.getByRole('button', { name: /^Unread.*Saree o’clock/ });
  await page.goto('/');
  await page.getByRole('button', { name: 'Notifications' }).click();
  await unread.click();
  await page.getByRole('heading', { name: 'Sarees' }).waitFor();

  await page.goBack();
  await message.waitFor();
  expect(await unread.count()).toBe(0);
  await page.goto('/in/en/notificationCentre');
  await message.waitFor();
  expect(await unread.count()).toBe(0);

  await page.getByRole('button', { name: 'Notification settings' }).click();
  await page.getByText('To manage notification permissions:').waitFor();
});
