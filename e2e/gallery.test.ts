import type { Page } from 'playwright-core';
import { closeAll, openApp } from './browser';

afterAll(closeAll);

/** Fingers at these places from the left, from one moment to the next. */
async function moveFingers(page: Page, ...moments: number[][]) {
  const screen = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', places: number[]) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map((x, id) => ({ x, y: 400, id })),
    });
  const [start = [], ...others] = moments;
  await send('touchStart', start);
  for (const places of others) await send('touchMove', places);
  await send('touchEnd', []);
}

test('pictures turn and grow under the fingers, and Back returns to the product', async () => {
  const page = await openApp('/in/en/p/190071');
  await page.getByRole('button', { name: 'Image 1 of 5, enlarge' }).click();
  const shown = (name: string) => page.getByRole('tab', { name, selected: true }).waitFor();
  await shown('Image 1 of 5');
  await moveFingers(page, [300], [250], [100]);
  await shown('Video 2 of 5');
  await moveFingers(page, [300], [250], [100]);
  await shown('Image 3 of 5');

  const picture = page.getByRole('dialog').getByRole('img', { name: 'Image 3 of 5' });
  await moveFingers(page, [150, 240], [100, 290], [50, 340]);
  await page.waitForFunction(
    (image) => image && image.getBoundingClientRect().width > 2 * innerWidth,
    await picture.elementHandle(),
  );
  // Now the fingers move the picture instead of the pages.
  await moveFingers(page, [100], [150], [300]);
  await shown('Image 3 of 5');

  await page.goBack();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Image 3 of 5, enlarge' }).click();
  await shown('Image 3 of 5');
  await page.keyboard.press('ArrowRight');
  await shown('Image 4 of 5');
});
