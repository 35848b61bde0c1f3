import { Platform } from 'react-native';
import {
  addImageSizePath,
  chooseImageFormat,
  findFavouriteCardImage,
  getCarouselImage,
  getCurrentBanners,
  getMediaUrl,
  getTileWidth,
} from './renditions';

const PREFIX = '/cdn-cgi/image/h=550,w=550,q=85,fit=cover/';
const RECTANGLE = { rectangular_image_prefix: '/cdn-cgi/image/h=9/' };

type Decision = [
  rule: string,
  page: Parameters<typeof chooseImageFormat>,
  imageFormat: string,
  imageKey: string,
  appendUrl: string,
];
const decisions: Decision[] = [
  [
    "the page's own format applies if the configured type is switched off",
    ['square', 'PORTRAIT', false, RECTANGLE],
    'portrait',
    '333WX493H',
    '/cdn-cgi/image/h=9/',
  ],
  ['a landscape image keeps its original size', ['', 'LANDSCAPE'], 'landscape', '505WX316H', ''],
  [
    'the configured type applies if it is switched on',
    ['Portrait', 'SQUARE', true, {}, 'search'],
    'Portrait',
    '333WX493H',
    expect.stringContaining('h=739'),
  ],
  [
    'a category page always uses its own format',
    ['portrait', 'SQUARE', true, RECTANGLE, 'c'],
    'square',
    '345WX345H',
    PREFIX,
  ],
  ['without any settings, images are square', [], '', '345WX345H', PREFIX],
];
test.each(decisions)('format of product images: %s', (_, page, imageFormat, imageKey, appendUrl) => {
  expect(chooseImageFormat(...page)).toMatchObject({ imageFormat, imageKey, appendUrl });
});

test.each([
  ['https://i.example/a/b.jpg', `https://i.example${PREFIX}a/b.jpg`],
  ['https://i.example/cdn-cgi/image/w=1/b.jpg', 'https://i.example/cdn-cgi/image/w=1/b.jpg'],
  ['http://i.example/b.jpg', 'http://i.example/b.jpg'],
  ['', ''],
])('the size is added to an HTTPS URL, unless the URL already has one: "%s"', (url, urlWithSize) => {
  expect(addImageSizePath(url, PREFIX)).toBe(urlWithSize);
});

const images = ['carouselAndroidLower', 'carouselIphone', 'carouselRect', 'android', 'iphone'].map(
  (format) => ({
    format,
    url: `${format}.jpg`,
  }),
);
test.each([
  ['ios', 'carouselIphone', 'iphone'],
  ['android', 'carouselAndroidLower', 'android'],
] as const)('%s has its own image versions', (system, carousel, shop) => {
  const platform = jest.replaceProperty(Platform, 'OS', system);
  expect(findFavouriteCardImage(images)).toEqual({ format: carousel, imageUrl: `${carousel}.jpg` });
  expect(getMediaUrl(images)).toBe(`${shop}.jpg`);
  expect(getCarouselImage({ images }, 'Portrait', false)?.format).toBe(carousel);
  expect(getCarouselImage({ images }, 'Portrait', true)?.format).toBe('carouselRect');
  platform.restore();
});

test('a product without images has no image URL', () => {
  expect([findFavouriteCardImage(null), getMediaUrl(), getCarouselImage({}, '', true)]).toEqual([
    {},
    '',
    undefined,
  ]);
});

test('with 2.5 columns, half of the third tile is visible', () => {
  // The test window is 750 points wide.
  expect(getTileWidth(2.5, 10)).toBe(285);
});

test('a banner is shown from its start time to its end time, and never without these times', () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(100);
  const banners = [
    { id: 'now', startTime: 100, endTime: 100 },
    { id: 'past', startTime: 1, endTime: 99 },
    { id: 'future', startTime: 101, endTime: 200 },
    { id: 'no start', startTime: null, endTime: 200 },
    { id: 'no end', startTime: 1 },
  ];
  expect(getCurrentBanners(banners).map(({ id }) => id)).toEqual(['now']);
  now.mockRestore();
});
