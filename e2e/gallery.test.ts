import type { Page } from 'playwright-core';
import { openApp, stopBrowserAndSandbox } from './browser';

afterAll(stopBrowserAndSandbox);

/** Moves one or two fingers across the screen. Each step lists the horizontal positions of all fingers. */
async function moveFingers(page: Page, ...steps: number[][]) {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', positions: number[]) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: positions.map((x, id) => ({ x, y: 400, id })),
    });
  const [start = [], ...moves] = steps;
  await touch('touchStart', start);
  for (const positions of moves) await touch('touchMove', positions);
  await touch('touchEnd', []);
}

test('the shopper can swipe and zoom the enlarged images, and Back returns to the product', async () => {
  const page = await openApp('/in/en/p/190071');
  await page.getByRole('button', { name: 'Image 1 of 5, enlarge' }).click();
  const waitForImage = (name: string) => page.getByRole('tab', { name, selected: true }).waitFor();
  await waitForImage('Image 1 of 5');
  await moveFingers(page, [300], [250], [100]);
  await waitForImage('Video 2 of 5');
  await moveFingers(page, [300], [250], [100]);
  await waitForImage('Image 3 of 5');

  const image = page.getByRole('dialog').getByRole('img', { name: 'Image 3 of 5' });
  await moveFingers(page, [150, 240], [100, 290], [50, 340]);
  await page.waitForFunction(
    (element) => element && element.getBoundingClientRect().width > 2 * innerWidth,
    await image.elementHandle(),
  );
  // While the image is enlarged, a swipe moves the image and doesn't open the next one.
  await moveFingers(page, [100], [150], [300]);
  await waitForImage('Image 3 of 5');

  await page.goBack();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Image 3 of 5, enlarge' }).click();
  await waitForImage('Image 3 of 5');
  await page.keyboard.press('ArrowRight');
  await waitForImage('Image 4 of 5');
});
