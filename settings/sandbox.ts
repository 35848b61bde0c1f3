/**
 * The settings of a sandbox build. Every value is made up: it has the form of the real one and opens nothing.
 * A real build brings its own file beside this one and names it: SETTINGS=live npx expo prebuild
 */
import { perConcept, type ServiceKeyRecord, type Settings } from '../src/config/settings';

/** A text of the wanted length over the given characters, the same at every start. */
function madeUp(seed: string, length: number, characters = 'abcdefghijklmnopqrstuvwxyz0123456789') {
  let state = [...seed].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) >>> 0, 7);
  return Array.from({ length }, () => {
    state = (state * 1664525 + 1013904223) >>> 0;
    return characters[(state >>> 16) % characters.length];
  }).join('');
}
const HEX = '0123456789abcdef';
const DIGITS = '0123456789';
const CAPITALS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789';

const moengageKey = (concept: string) => madeUp(`moengage ${concept}`, 24, CAPITALS);

const serviceKeys = (environment: 'uat1' | 'uat2' | 'uatin' | 'prod') =>
  perConcept((concept): ServiceKeyRecord => {
    const seed = `${environment} ${concept}`;
    const live = environment === 'prod';
    const pemmi = concept === 'pemmi';
    const facebook = live || environment === 'uat1' || !pemmi;
    return {
      unbxd: {
        ubdAK: madeUp(`${seed} search`, 32, HEX),
        ubdSK: `search-sandbox-${environment}-${concept}-kelvara${madeUp(seed, 14, DIGITS)}`,
      },
      google: {
        gmpKy: `Maps${madeUp(`${seed} maps`, 35)}`,
        gaTkgID: `UA-${madeUp(`${seed} web`, 8, DIGITS)}-1`,
        gmTkgID: `GTM-${madeUp(`${seed} tags`, 7, CAPITALS)}`,
      },
      f: {
        appId: facebook ? madeUp(`${seed} social`, 15, DIGITS) : '',
        cT: facebook ? madeUp(`${seed} social token`, 32, HEX) : '',
      },
      // The captcha's secret belongs on a server; no build of the app carries one.
      reCaptcha: { scrtky: '', stKy: madeUp(`${environment} captcha`, 40) },
      ...(environment !== 'uatin' && { chatGpt: { key: '' } }),
      mgK: { k: moengageKey(concept) },
      branch: { k: pemmi ? '' : `key_${live ? 'live' : 'test'}_${madeUp(`${seed} links`, 32)}` },
      ...(live && !pemmi && { msClarity: { k: madeUp(`${seed} sessions`, 10) } }),
    };
  });

export const settings: Settings = {
  buildInfo: { build: 'www', debug: false },
  sandbox: 'http://localhost:8080',
  clientCredentials: {
    desktop: { clientSecret: madeUp('desktop', 20) },
    phone: { clientSecret: madeUp('phone', 21) },
    IPHONE: { clientSecret: madeUp('iphone', 21) },
    ANDROID: { clientSecret: madeUp('android', 21) },
    jwtSecret: madeUp('token hash', 41),
  },
  serviceKeys: {
    uat1: serviceKeys('uat1'),
    uat2: serviceKeys('uat2'),
    uatin: serviceKeys('uatin'),
    prod: serviceKeys('prod'),
  },
  webShopDomains: {
    in: perConcept((concept) => `${concept}.example`),
    default: perConcept((concept) => (concept === 'pemmi' ? 'pemmi.example' : `${concept}-shops.example`)),
  },
  webShopHosts: perConcept((concept) => `www.${concept}.example`),
  moengageDefault: perConcept((concept) => moengageKey(concept === 'pemmi' ? concept : `${concept} default`)),
  configHost: 'app-config.example',
  searchHost: 'products.search.example',
  chatHost: 'chat.example',
  recommendationHosts: { global: 'recommend.search.example', regional: 'recommend-asia.search.example' },
  trackerHost: 'tracker.search.example',
  trackerScripts: perConcept((concept) => `https://scripts.search.example/${concept}/tracker.js`),
  mapHost: 'maps.example',
  generatedMailDomain: 'mobile-login.example',
  payLaterMerchantKey: madeUp('pay later', 6, CAPITALS),
  offerHosts: { test: 'offers-test.pay.example', production: 'offers.pay.example' },
  assetsUrl: 'https://assets.kelvara.example/',
  imageHosts: ['assets.kelvara.example', 'media.kelvara.example', 'images.kelvara.example'],
  contacts: perConcept((concept) => ({
    storePage: `https://apps.example/store/${concept}`,
    careNumber: `1800-${madeUp(`${concept} care`, 3, DIGITS)}-${madeUp(`${concept} line`, 4, DIGITS)}`,
    supportEmail: `help@${concept}.example`,
    helpCentre: `help.${concept}.example`,
    returnPolicyFolder: madeUp(`${concept} returns`, 11, DIGITS),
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
