/**
 * `npm run artwork`: creates images from the SVG files in assets/. These are the PNG icons and splash screens, and the
 * placeholders that are shown while images load.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { chromium } from 'playwright-core';
import { findOrInstallChromium } from './chromium.mjs';
import { CONCEPTS, root } from './project.mjs';

/** Android shows only the middle two thirds of an icon's image. */
const ANDROID_ICON_SCALE = 2 / 3;

const PNG_IMAGES = [
  { name: 'icon', svg: 'icon', size: 1024 },
  { name: 'icon-android', svg: 'icon', size: 1024, scale: ANDROID_ICON_SCALE },
  { name: 'member-icon', svg: 'member-icon', size: 1024 },
  { name: 'member-icon-android', svg: 'member-icon', size: 1024, scale: ANDROID_ICON_SCALE },
  { name: 'splash', svg: 'splash-logo', size: 800 },
];

/** Colours behind the splash logos, because Expo would add dark edges to a transparent image. */
const BACKGROUNDS = { auralis: 'white', torvo: '#D1AC88', nesterra: 'white', pemmi: 'white' };

/** Pale colours for the shop's symbol, which is shown on grey while an image loads. */
const PLACEHOLDER_COLORS = { auralis: '#F1E1C2', torvo: '#E7DACC', nesterra: '#DDD6EA', pemmi: '#D3E2D5' };
const PLACEHOLDER_SIZES = { square: [300, 300], portrait: [300, 444], landscape: [444, 300] };

for (const concept of CONCEPTS) {
  const folder = path.join(root, 'assets', concept);
  const paleSymbol = readFileSync(path.join(folder, 'mark.svg'), 'utf8')
    .replace(/<\/?svg.*?>\s*/g, '')
    .replace(/#\w{6}/g, PLACEHOLDER_COLORS[concept]);
  for (const [shape, [width, height]] of Object.entries(PLACEHOLDER_SIZES)) {
    writeFileSync(
      path.join(folder, `loading-${shape}.svg`),
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">
  <g transform="translate(${width / 2 - 50} ${height / 2 - 50})">
  ${paleSymbol.trim()}
  </g>
</svg>
`,
    );
  }
}

/**
 * Converts the shop's symbol to a white shape with holes for its white parts, because Android ignores the colours of
 * notification icons.
 */
const toNotificationIcon = (symbolSvg) =>
  symbolSvg
    .replace(/#\w{6}/g, 'white')
    .replaceAll('#fff', 'black')
    .replace(/<svg.*?>/, '$&<mask id="shape">')
    .replace('</svg>', '</mask><path fill="white" mask="url(#shape)" d="M0 0H100V100H0Z"/></svg>');

const browser = await chromium.launch({ executablePath: findOrInstallChromium() });
async function saveScreenshot(file, size, html) {
  const page = await browser.newPage({ viewport: { width: size, height: size } });
  await page.setContent(html);
  await page.screenshot({ path: file, omitBackground: true });
  await page.close();
}
for (const concept of CONCEPTS) {
  const folder = path.join(root, 'assets', concept);
  const readSvg = (name) => readFileSync(path.join(folder, `${name}.svg`), 'utf8');
  for (const { name, svg, size, scale = 1 } of PNG_IMAGES) {
    await saveScreenshot(
      path.join(folder, `${name}.png`),
      size,
      `<style>
        body { background: ${BACKGROUNDS[concept]} }
        svg { position: fixed; inset: 0; scale: ${scale}; overflow: visible }
      </style>
      ${readSvg(svg)}`,
    );
  }
  await saveScreenshot(
    path.join(folder, 'notification.png'),
    96,
    `<style>svg { position: fixed; inset: 4px }</style>${toNotificationIcon(readSvg('mark'))}`,
  );
}
await browser.close();
