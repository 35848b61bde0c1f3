/**
 * Settings of a sandbox build. All values are made up, but have the format of real ones. For a real build, add a file
 * to this folder and name it in SETTINGS, for example: SETTINGS=live npx expo prebuild
 */
import { perConcept, type ServiceKeyRecord, type Settings } from '../src/config/settings';

/** Creates a text that looks random, but is the same at every start. The same seed always gives the same text. */
function createText(seed: string, length: number, characters = 'abcdefghijklmnopqrstuvwxyz0123456789') {
  let state = [...seed].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) >>> 0, 7);
  return Array.from({ length }, () => {
    state = (state * 1664525 + 1013904223) >>> 0;
    return characters[(state >>> 16) % characters.length];
  }).join('');
}
const HEX = '0123456789abcdef';
const DIGITS = '0123456789';
const CAPITALS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789';

const createMoengageKey = (concept: string) => createText(`moengage ${concept}`, 24, CAPITALS);

const createServiceKeys = (environment: 'uat1' | 'uat2' | 'uatin' | 'prod') =>
  perConcept((concept): ServiceKeyRecord => {
    const seed = `${environment} ${concept}`;
    const isLive = environment === 'prod';
    const isPemmi = concept === 'pemmi';
    const hasFacebook = isLive || environment === 'uat1' || !isPemmi;
    return {
      unbxd: {
        ubdAK: createText(`${seed} search`, 32, HEX),
        ubdSK: `search-sandbox-${environment}-${concept}-kelvara${createText(seed, 14, DIGITS)}`,
      },
      google: {
        gmpKy: `Maps${createText(`${seed} maps`, 35)}`,
        gaTkgID: `UA-${createText(`${seed} web`, 8, DIGITS)}-1`,
        gmTkgID: `GTM-${createText(`${seed} tags`, 7, CAPITALS)}`,
      },
      f: {
        appId: hasFacebook ? createText(`${seed} social`, 15, DIGITS) : '',
        cT: hasFacebook ? createText(`${seed} social token`, 32, HEX) : '',
      },
      // The captcha's secret key belongs on a server, so the app never has it.
      reCaptcha: { scrtky: '', stKy: createText(`${environment} captcha`, 40) },
      ...(environment !== 'uatin' && { chatGpt: { key: '' } }),
      mgK: { k: createMoengageKey(concept) },
      branch: { k: isPemmi ? '' : `key_${isLive ? 'live' : 'test'}_${createText(`${seed} links`, 32)}` },
      ...(isLive && !isPemmi && { msClarity: { k: createText(`${seed} sessions`, 10) } }),
    };
  });

export const settings: Settings = {
  buildInfo: { build: 'www', debug: false },
  sandbox: 'http://localhost:8080',
  clientCredentials: {
    desktop: { clientSecret: createText('desktop', 20) },
    phone: { clientSecret: createText('phone', 21) },
    IPHONE: { clientSecret: createText('iphone', 21) },
    ANDROID: { clientSecret: createText('android', 21) },
    jwtSecret: createText('token hash', 41),
  },
  serviceKeys: {
    uat1: createServiceKeys('uat1'),
    uat2: createServiceKeys('uat2'),
    uatin: createServiceKeys('uatin'),
    prod: createServiceKeys('prod'),
  },
  webShopDomains: {
    in: perConcept((concept) => `${concept}.example`),
    default: perConcept((concept) => (concept === 'pemmi' ? 'pemmi.example' : `${concept}-shops.example`)),
  },
  webShopHosts: perConcept((concept) => `www.${concept}.example`),
  moengageDefault: perConcept((concept) =>
    createMoengageKey(concept === 'pemmi' ? concept : `${concept} default`),
  ),
  configHost: 'app-config.example',
  searchHost: 'products.search.example',
  chatHost: 'chat.example',
  recommendationHosts: { global: 'recommend.search.example', regional: 'recommend-asia.search.example' },
  trackerHost: 'tracker.search.example',
  trackerScripts: perConcept((concept) => `https://scripts.search.example/${concept}/tracker.js`),
  mapHost: 'maps.example',
  generatedMailDomain: 'mobile-login.example',
  payLaterMerchantKey: createText('pay later', 6, CAPITALS),
  offerHosts: { test: 'offers-test.pay.example', production: 'offers.pay.example' },
  assetsUrl: 'https://assets.kelvara.example/',
  imageHosts: ['assets.kelvara.example', 'media.kelvara.example', 'images.kelvara.example'],
  contacts: perConcept((concept) => ({
    storePage: `https://apps.example/store/${concept}`,
    careNumber: `1800-${createText(`${concept} care`, 3, DIGITS)}-${createText(`${concept} line`, 4, DIGITS)}`,
    supportEmail: `help@${concept}.example`,
    helpCentre: `help.${concept}.example`,
    returnPolicyFolder: createText(`${concept} returns`, 11, DIGITS),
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
