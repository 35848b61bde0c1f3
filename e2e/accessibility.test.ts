import { readFileSync } from 'node:fs';
import type axe from 'axe-core';
import type { Page } from 'playwright-core';
import { closeAll, openApp, scenario } from './browser';

const AXE = readFileSync(require.resolve('axe-core/axe.min.js'), 'utf8');

beforeAll(() => scenario('default'));
afterAll(closeAll);

/** What keeps somebody from using the page, in the app itself; the web shop's own pages are not judged. */
async function barriers(page: Page) {
  await page.evaluate(AXE);
  const { violations } = await page.evaluate(() =>
    (globalThis as unknown as { axe: typeof axe }).axe.run({ exclude: ['iframe'] }, { iframes: false }),
  );
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html.slice(0, 200))]);
}

test('headers, sign-in form and code page have no serious barrier', async () => {
  const page = await openApp('/in/en/p/110011');
  await page.getByRole('button', { name: 'Favourites' }).waitFor();
  expect(await barriers(page)).toEqual([]);

  await page.getByRole('button', { name: 'Favourites' }).click();
  await page.getByLabel('Mobile Number').fill('9000000001');
  expect(await barriers(page)).toEqual([]);

  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByText('Verify with OTP').waitFor();
  expect(await barriers(page)).toEqual([]);
});
