/** Where the commerce services and the payment-offer endpoints of this build are. */
import { settings } from 'build:settings';
import { type ConceptKey, type PerConcept, perConcept } from './settings';

export interface Endpoint {
  /** RELATIVE: a path below the concept's base URL. ABSOLUTE: a whole address. */
  type: 'RELATIVE' | 'ABSOLUTE' | '';
  url: string;
}

const { build } = settings.buildInfo;
const isTestBuild = ['uat1', 'uat2', 'uat5'].includes(build);

const baseUrls = (domains: PerConcept<string>) =>
  perConcept((concept) => ({ url: `https://${build}.${domains[concept]}/` }));

const relative = (url: string): Endpoint => ({ type: 'RELATIVE', url });

const endpoints: Readonly<Record<string, Endpoint>> = {
  getCardNetworkEndpoint: relative('payments/offers/getCardCategory'),
  getBankOffersEndpoint: relative('payments/offers/bank'),
  getBankOfferTnCEndPoint: relative('payments/offers/getOffers'),
  getPaymentHeadersEndpoint: relative('payments/offers/getPaymentHeader'),
  getBankOfferFromPayUEndpoint: {
    type: 'ABSOLUTE',
    url: `https://${isTestBuild ? settings.offerHosts.test : settings.offerHosts.production}/offers/transactions/validate`,
  },
  getBankOfferFromHybrisEndpoint: relative('payments/offers/validate'),
  applyBankOfferEndpoint: relative('payments/offers/applyOffer'),
  getSavedCardsListEndpoint: relative('payments/offers/refreshCard'),
};

export const apiConfig = {
  ...settings.buildInfo,
  apiBaseUrl: {
    in: baseUrls(settings.webShopDomains.in),
    default: baseUrls(settings.webShopDomains.default),
  },
  endpoints,
  /** Read by the web shop's marketing script only; the phone takes its id from the service keys. */
  moengage: {
    debug_logs: isTestBuild ? 1 : 0,
    in: perConcept((concept) => settings.serviceKeys.prod[concept].mgK.k),
    default: settings.moengageDefault,
  },
} as const;

/** The base URL ends in "/": the next path segment goes straight behind it. */
export const getApiBaseUrl = (concept: ConceptKey | '' = '') =>
  (concept && (apiConfig.apiBaseUrl.in[concept]?.url ?? apiConfig.apiBaseUrl.default[concept]?.url)) || '/';

export function getApiEndpointDetails(concept: ConceptKey | '' = '', name = ''): Endpoint {
  const endpoint = concept && Object.hasOwn(apiConfig.endpoints, name) && apiConfig.endpoints[name];
  if (!endpoint) return { type: '', url: '' };
  return { ...endpoint, url: (endpoint.type === 'RELATIVE' ? getApiBaseUrl(concept) : '') + endpoint.url };
}
