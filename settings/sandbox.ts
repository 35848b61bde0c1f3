/**
 * Settings of a sandbox build. All values are made up, but have the format of real ones. For a real build, add a file
 * to this folder and name it in SETTINGS, for example: SETTINGS=live npx expo prebuild
 */
import { createValuePerConcept, type ServiceKeyRecord, type Settings } from '../src/config/settings';

/** Creates a text that looks random, but is the same at every start. The same seed always gives the same text. */
function createFakeText(seed: string, length: number, characters = 'abcdefghijklmnopqrstuvwxyz0123456789') {
  let state = [...seed].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) >>> 0, 7);
  return Array.from({ length }, () => {
    state = (state * 1664525 + 1013904223) >>> 0;
    return characters[(state >>> 16) % characters.length];
  }).join('');
}
const HEX = '0123456789abcdef';
const DIGITS = '0123456789';
const CAPITALS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789';

const createMoengageKey = (concept: string) => createFakeText(`moengage ${concept}`, 24, CAPITALS);

/** Creates the keys of all outside services for one environment. As in real settings, some shops lack some keys. */
const createServiceKeys = (environment: 'uat1' | 'uat2' | 'uatin' | 'prod') =>
  createValuePerConcept((concept): ServiceKeyRecord => {
    const seed = `${environment} ${concept}`;
    const isLive = environment === 'prod';
    const isPemmi = concept === 'pemmi';
    const lacksFacebook = isPemmi && ['uat2', 'uatin'].includes(environment);
    return {
      unbxd: {
        ubdAK: createFakeText(`${seed} search`, 32, HEX),
        ubdSK: `search-sandbox-${environment}-${concept}-kelvara${createFakeText(seed, 14, DIGITS)}`,
      },
      google: {
        gmpKy: `Maps${createFakeText(`${seed} maps`, 35)}`,
        gaTkgID: `UA-${createFakeText(`${seed} web`, 8, DIGITS)}-1`,
        gmTkgID: `GTM-${createFakeText(`${seed} tags`, 7, CAPITALS)}`,
      },
      f: {
        appId: lacksFacebook ? '' : createFakeText(`${seed} social`, 15, DIGITS),
        cT: lacksFacebook ? '' : createFakeText(`${seed} social token`, 32, HEX),
      },
      // The captcha's secret key belongs on a server, so the app never has it.
      reCaptcha: { scrtky: '', stKy: createFakeText(`${environment} captcha`, 40) },
      ...(environment !== 'uatin' && { chatGpt: { key: '' } }),
      mgK: { k: createMoengageKey(concept) },
      branch: { k: isPemmi ? '' : `key_${isLive ? 'live' : 'test'}_${createFakeText(`${seed} links`, 32)}` },
      ...(isLive && !isPemmi && { msClarity: { k: createFakeText(`${seed} sessions`, 10) } }),
    };
  });

export const settings: Settings = {
  buildInfo: { build: 'www', debug: false },
  sandbox: 'http://localhost:8080',
  clientCredentials: {
    desktop: { clientSecret: createFakeText('desktop', 20) },
    phone: { clientSecret: createFakeText('phone', 21) },
    IPHONE: { clientSecret: createFakeText('iphone', 21) },
    ANDROID: { clientSecret: createFakeText('android', 21) },
    jwtSecret: createFakeText('token hash', 41),
  },
  serviceKeys: {
    uat1: createServiceKeys('uat1'),
    uat2: createServiceKeys('uat2'),
    uatin: createServiceKeys('uatin'),
    prod: createServiceKeys('prod'),
  },
  webShopDomains: {
    in: createValuePerConcept((concept) => `${concept}.example`),
    default: createValuePerConcept((concept) =>
      concept === 'pemmi' ? 'pemmi.example' : `${concept}-shops.example`,
    ),
  },
  webShopHosts: createValuePerConcept((concept) => `www.${concept}.example`),
  moengageDefault: createValuePerConcept((concept) =>
    createMoengageKey(concept === 'pemmi' ? concept : `${concept} default`),
  ),
  configHost: 'app-config.example',
  searchHost: 'products.search.example',
  chatHost: 'chat.example',
  recommendationHosts: { global: 'recommend.search.example', regional: 'recommend-asia.search.example' },
  trackerHost: 'tracker.search.example',
  trackerScripts: createValuePerConcept((concept) => `https://scripts.search.example/${concept}/tracker.js`),
  mapHost: 'maps.example',
  generatedMailDomain: 'mobile-login.example',
  payLaterMerchantKey: createFakeText('pay later', 6, CAPITALS),
  offerHosts: { test: 'offers-test.pay.example', production: 'offers.pay.example' },
  assetsUrl: 'https://assets.kelvara.example/',
  imageHosts: ['assets.kelvara.example', 'media.kelvara.example', 'images.kelvara.example'],
  contacts: createValuePerConcept((concept) => ({
    storePage: `https://apps.example/store/${concept}`,
    careNumber: `1800-${createFakeText(`${concept} care`, 3, DIGITS)}-${createFakeText(`${concept} line`, 4, DIGITS)}`,
    supportEmail: `help@${concept}.example`,
    helpCentre: `help.${concept}.example`,
    returnPolicyFolder: createFakeText(`${concept} returns`, 11, DIGITS),
    socialMedia: { facebook: `${concept}india`, twitter: `${concept}india`, instagram: `${concept}.india` },
    socialMediaLink: {
      facebook: `https://social.example/facebook/${concept}india`,
      twitter: `https://social.example/twitter/${concept}india`,
      instagram: `https://social.example/instagram/${concept}.india`,
    },
    appStoreLinks: {
      ios: `https://apps.example/ios/${concept}`,
      android: `https://apps.example/android/${concept}`,
      ...(concept === 'torvo' && { huawei: `https://apps.example/huawei/${concept}` }),
    },
  })),
  rightsHolder: 'Kelvara Retail',
};
