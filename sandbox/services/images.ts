/**
 * Simulates the image hosts. All images are drawn when the app requests them: products, banners, logos and
 * illustrations. Other parts of the sandbox get the images' URLs from the functions here.
 */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { Hono } from 'hono';
import type { ConceptKey } from '@/config/settings';
import { settings } from '../../settings/sandbox';
import { isColour } from '../images/colours';
import { type Drawing, isDrawing } from '../images/drawings';
import { isPrint } from '../images/prints';
import { renderJpeg, renderPng } from '../images/renderImages';
import {
  BACKGROUNDS,
  type Banner,
  drawBanner,
  drawBrandLogo,
  drawIllustration,
  drawProductPhoto,
  type ProductDrawing,
  VIEWS,
  type View,
} from '../images/scenes';
import { isConcept, readShopAsset, type Shop, shops } from '../shops';

/** Sizes in pixels, for both the width and the height. */
const DEFAULT_IMAGE_SIDE = 450;
const MAX_IMAGE_SIDE = 2000;

const [, MEDIA_HOST] = settings.imageHosts;
const buildMediaUrl = (...pathSegments: string[]) =>
  `https://${MEDIA_HOST}/${pathSegments.map(encodeURIComponent).join('/')}`;

/** Adds a size to an image URL. The image host then crops the image to that size. */
export const resizeImageUrl = (url: string, width: number, height: number) =>
  url.replace(/^(https:\/\/[^/]+)/, `$1/cdn-cgi/image/h=${height},w=${width},q=85,fit=cover`);

/** Encodes a drawing with its colour and print for a URL, for example as "kurta.maroon.striped". */
const encodeDrawing = (drawing: ProductDrawing) => drawing.filter(Boolean).join('.');

/**
 * Parses a text such as "kurta.maroon.striped" or "kurta.maroon.png". Returns undefined if the drawing or the colour
 * doesn't exist.
 */
function parseDrawing(encodedDrawing = ''): ProductDrawing | undefined {
  const [name = '', colour = '', printOrExtension = ''] = encodedDrawing.split('.');
  if (!isDrawing(name) || !isColour(colour)) return undefined;
  return isPrint(printOrExtension) ? [name, colour, printOrExtension] : [name, colour];
}

export const getProductImageUrl = (drawing: ProductDrawing, view: View) =>
  buildMediaUrl('products', encodeDrawing(drawing), `${view}.jpg`);
/** Returns the URL of a single drawing, for small images without a background. */
export const getDrawingUrl = (drawing: ProductDrawing) =>
  buildMediaUrl('drawings', `${encodeDrawing(drawing)}.png`);
export const getBrandLogoUrl = (name: string) => buildMediaUrl('brands', `${name}.png`);
export const getShopLogoUrl = (concept: string, file: 'logo' | 'mark') =>
  `${settings.assetsUrl}shops/${concept}/${file}.svg`;
export const getShopVideoUrl = (concept: ConceptKey) => buildMediaUrl('videos', `${concept}.mp4`);
export const getFontUrl = (font: string, weight: string) =>
  `${settings.assetsUrl}fonts/${font}/${weight}.ttf`;

/** Returns the URL of a banner. Its query contains everything that `drawBannerFromQuery` needs to draw it. */
export function getBannerUrl({ items, ...properties }: Banner) {
  const query = new URLSearchParams({ items: items.map(encodeDrawing).join() });
  for (const [name, value] of Object.entries(properties)) query.set(name, String(value));
  return `${buildMediaUrl('banner.png')}?${query}`;
}

/**
 * Draws the banner that a URL from `getBannerUrl` describes. Returns undefined if the shop or the background is
 * unknown.
 */
function drawBannerFromQuery(query: URLSearchParams) {
  const getParameter = (name: string) => query.get(name) ?? '';
  const concept = getParameter('concept');
  const background = BACKGROUNDS.find((name) => name === getParameter('background'));
  if (!isConcept(concept) || !background) return undefined;
  return drawBanner({
    concept,
    background,
    width: Math.min(Number(getParameter('width')) || 360, MAX_IMAGE_SIDE),
    height: Math.min(Number(getParameter('height')) || 360, MAX_IMAGE_SIDE),
    items: getParameter('items')
      .split(',')
      .map(parseDrawing)
      .filter((item) => item !== undefined),
    title: getParameter('title'),
    subtitle: getParameter('subtitle'),
    emptyBottomHeight: Number(getParameter('emptyBottomHeight')) || 0,
  });
}

const PROJECT_ROOT = path.join(__dirname, '../..');

/**
 * Draws a badge with the name of the shop's membership. Its dark background keeps the text readable on the shop's main
 * colour too.
 */
const drawMembershipBadge = ({ name, membershipName = name, colours, font }: Shop) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="140" height="46" viewBox="0 0 70 23"><rect width="70" height="23" rx="11.5" fill="${colours.deep}"/><text x="35" y="15.5" text-anchor="middle" font-family="${font},sans-serif" font-weight="800" font-size="11" letter-spacing=".4" fill="#fff">${membershipName.toUpperCase()}</text></svg>`;

export const getMembershipBannerUrl = (concept: ConceptKey, price: number) =>
  getBannerUrl({
    concept,
    width: 360,
    height: 400,
    background: 'deep',
    items: [['memberCard', 'multicolour']],
    title: `${shops[concept].name} ${shops[concept].membershipName}`,
    subtitle: `Lower prices and free delivery, a whole year for ₹${price}`,
  });

/**
 * Draws the basket's banner for the membership. The lower 60 points stay empty, because the app covers them with its
 * buttons.
 */
const drawBasketBanner = ({ concept, name, membershipName = name }: Shop) =>
  drawBanner({
    concept,
    width: 360,
    height: 172,
    emptyBottomHeight: 60,
    background: 'pale',
    items: [['memberCard', 'multicolour']],
    title: `Unlock ${membershipName}`,
    subtitle: 'Lower prices and free delivery, from this order on',
  });

const drawMembershipBanner = ({ concept, name, membershipName = name }: Shop) =>
  drawBanner({
    concept,
    width: 360,
    height: 110,
    background: 'deep',
    items: [['memberCard', 'multicolour']],
    title: `Unlock ${membershipName}`,
    subtitle: 'Extra savings and free delivery, all year',
  });

/** Banner that opens the smart search, where shoppers describe what they want. All shops share it. */
const SMART_SEARCH_BANNER = `<svg xmlns="http://www.w3.org/2000/svg" width="716" height="168" viewBox="0 0 358 84"><defs><linearGradient id="ground"><stop stop-color="#ece6f8"/><stop offset="1" stop-color="#dcecf9"/></linearGradient></defs><rect y="6" width="358" height="72" rx="12" fill="url(#ground)"/><path fill="#6a55b8" d="M40 22q3 17 20 20-17 3-20 20-3-17-20-20 17-3 20-20zM62 18q1 6 7 7-6 1-7 7-1-6-7-7 6-1 7-7z"/><g font-family="Figtree,sans-serif" fill="#242428"><text x="80" y="38" font-weight="700" font-size="15">Not sure what to call it?</text><text x="80" y="57" font-size="13">Describe it, and we find what fits</text></g></svg>`;

/** Functions that draw a shop's own images. The first pattern that matches the file's path determines the function. */
const SHOP_IMAGES: readonly (readonly [RegExp, (shop: Shop) => string])[] = [
  [/\/mobile-membershipCart/, drawBasketBanner],
  [/\/mobile-membership/, drawMembershipBanner],
  [/\/membership/, drawMembershipBadge],
  [/\/logo/, ({ concept }) => readShopAsset(concept, 'logo')],
  [/\/mark/, ({ concept }) => readShopAsset(concept, 'mark')],
];

/** Drawings for the illustrations on the app's pages. The patterns match a word in the file's path. */
const ILLUSTRATIONS: readonly (readonly [RegExp, Drawing])[] = [
  [/basket/, 'basket'],
  [/favourites/, 'dress'],
  [/return/, 'returns'],
  [/location/, 'pin'],
  [/scan|store/, 'shoppingBags'],
];

const IMAGE_EXTENSION = /\.(png|svg|jpe?g|gif)$/;

/**
 * Draws the image at this path as SVG. An image with an unknown name shows a gift. Returns undefined if the path isn't
 * that of an image, or if it names a drawing, a colour or a shop that doesn't exist.
 */
function drawImage(filePath: string, size: { width: number; height: number }, query: URLSearchParams) {
  if (!IMAGE_EXTENSION.test(filePath)) return undefined;
  const [firstSegment, name = '', viewFile] = filePath.split('/').slice(1);
  if (firstSegment === 'banner.png') return drawBannerFromQuery(query);
  if (firstSegment === 'products') {
    const drawing = parseDrawing(name);
    const view = VIEWS.find((candidate) => viewFile === `${candidate}.jpg`);
    return drawing && view && drawProductPhoto(drawing, view, size.width, size.height);
  }
  if (firstSegment === 'drawings') {
    const drawing = parseDrawing(name);
    return drawing && drawIllustration(drawing, 240);
  }
  if (firstSegment === 'brands') return drawBrandLogo(name.replace('.png', ''));
  if (filePath.endsWith('/aiSearchEntry.png')) return SMART_SEARCH_BANNER;

  const shop = Object.values(shops).find(({ concept }) => filePath.includes(concept));
  const [, drawShopImage] = SHOP_IMAGES.find(([pattern]) => pattern.test(filePath)) ?? [];
  if (shop && drawShopImage) return drawShopImage(shop);

  const [, drawingName = 'gift'] = ILLUSTRATIONS.find(([pattern]) => pattern.test(filePath)) ?? [];
  return drawIllustration([drawingName, 'multicolour'], 480);
}

const CACHE_HEADERS = { 'Cache-Control': 'public, max-age=3600' };

/**
 * Sends a shop's video, or only the part that the `Range` header requests. iPhones only play videos that they can load
 * in parts.
 */
function sendVideo(concept: ConceptKey, range = '') {
  const video = readFileSync(path.join(PROJECT_ROOT, 'sandbox/images/videos', `${concept}.mp4`));
  const [, firstByte = '0', requestedLastByte] = range.match(/^bytes=(\d+)-(\d*)/) ?? [];
  const requestedPart = video.subarray(
    Number(firstByte),
    requestedLastByte ? Number(requestedLastByte) + 1 : undefined,
  );
  const lastByte = Number(firstByte) + requestedPart.length - 1;
  return new Response(requestedPart, {
    status: range ? 206 : 200,
    headers: {
      'Content-Type': 'video/mp4',
      'Accept-Ranges': 'bytes',
      ...(range && { 'Content-Range': `bytes ${firstByte}-${lastByte}/${video.length}` }),
      ...CACHE_HEADERS,
    },
  });
}

export const images = new Hono()
  .get('/fonts/:font{Figtree|Inter}/:file{\\d{3}\\w+\\.ttf}', (c) => {
    const { font, file } = c.req.param();
    const weight = file.replace('.ttf', '');
    const folder = path.join(PROJECT_ROOT, 'node_modules/@expo-google-fonts', font.toLowerCase(), weight);
    return c.body(readFileSync(path.join(folder, `${font}_${file}`)), 200, {
      'Content-Type': 'font/ttf',
      ...CACHE_HEADERS,
    });
  })
  .get('/videos/:file', (c) => {
    const concept = c.req.param('file').replace('.mp4', '');
    return isConcept(concept) ? sendVideo(concept, c.req.header('Range')) : c.notFound();
  })
  .get('*', async (c) => {
    const [, options = '', encodedPath = ''] =
      c.req.path.match(/^(?:\/cdn-cgi\/image\/([^/]+))?(\/.*)$/) ?? [];
    // The options contain the requested size, as in `h=450,w=333,q=85`.
    const [width, height] = ['w', 'h'].map((side) => {
      const [, pixels] = options.match(new RegExp(`\\b${side}=(\\d+)`)) ?? [];
      return Math.min(Number(pixels), MAX_IMAGE_SIDE);
    });
    const size = { width: width || DEFAULT_IMAGE_SIDE, height: height || DEFAULT_IMAGE_SIDE };
    const svg = drawImage(decodeURIComponent(encodedPath), size, new URL(c.req.url).searchParams);
    if (!svg) return c.notFound();
    if (encodedPath.endsWith('.svg')) {
      return c.body(svg, 200, { 'Content-Type': 'image/svg+xml', ...CACHE_HEADERS });
    }
    const isPhotograph = encodedPath.endsWith('.jpg');
    const headers = { 'Content-Type': isPhotograph ? 'image/jpeg' : 'image/png', ...CACHE_HEADERS };
    // HEAD requests only check whether the image exists, so skip the slow conversion to pixels.
    if (c.req.method === 'HEAD') return c.body(null, 200, headers);
    const convert = isPhotograph ? renderJpeg : renderPng;
    return c.body(await convert(svg, width), 200, headers);
  });
