import { settings } from 'build:settings';
import * as shops from './shops';

test.each([
  ['NESTERRA', true],
  ['pemmi', false],
  ['', false],
  [null, false],
])('isNesterraConcept(%j) is %s', (key, expected) => {
  expect(shops.isNesterraConcept(key)).toBe(expected);
});

test.each([
  ['torvo', 'torvomen', "Men's Zuzaruz"],
  ['torvo', 'newborn', 'newborn'],
  ['nesterra', 'constructor', 'constructor'],
  ['grendo', 'torvomen', ''],
])('in the shop %s, the department %s has the title "%s"', (shop, department, title) => {
  expect(shops.getDepartmentTitle(shop, department)).toBe(title);
});

test.each([
  ['preprod', 'prod'],
  ['', 'prod'],
  ['uat1', 'uat1'],
])('the build "%s" loads its icons from the folder %s', (build, folder) => {
  jest.resetModules();
  jest.doMock('build:settings', () => ({ settings: { ...settings, buildInfo: { build, debug: false } } }));
  const { getSpriteBackground }: typeof shops = require('./shops');
  const images = `${settings.assetsUrl}website_images/static-pages/brand_exp/brand2images`;
  expect(getSpriteBackground(-146, '-154')).toBe(`url(${images}/${folder}/Sprite_icons.svg) -146px -154px`);
});
