/** URLs of the backend and of the endpoints for payment offers, for this build. */
import { settings } from 'build:settings';
import { type ConceptKey, createValuePerConcept, type PerConcept } from './settings';

export interface Endpoint {
  /**
   * "RELATIVE" if `url` is a path on the shop's host, "ABSOLUTE" if it is complete, "" if the endpoint doesn't exist.
   */
  type: 'RELATIVE' | 'ABSOLUTE' | '';
  url: string;
}

const { build } = settings.buildInfo;
const isTestBuild = ['uat1', 'uat2', 'uat5'].includes(build);

const createBaseUrls = (domains: PerConcept<string>) =>
  createValuePerConcept((concept) => ({ url: `https://${build}.${domains[concept]}/` }));

const createRelativeEndpoint = (url: string): Endpoint => ({ type: 'RELATIVE', url });

const endpoints: Readonly<Record<string, Endpoint>> = {
  getCardNetworkEndpoint: createRelativeEndpoint('payments/offers/getCardCategory'),
  getBankOffersEndpoint: createRelativeEndpoint('payments/offers/bank'),
  getBankOfferTnCEndPoint: createRelativeEndpoint('payments/offers/getOffers'),
  getPaymentHeadersEndpoint: createRelativeEndpoint('payments/offers/getPaymentHeader'),
  getBankOfferFromPayUEndpoint: {
    type: 'ABSOLUTE',
    url: `https://${isTestBuild ? settings.offerHosts.test : settings.offerHosts.production}/offers/transactions/validate`,
  },
  getBankOfferFromHybrisEndpoint: createRelativeEndpoint('payments/offers/validate'),
  applyBankOfferEndpoint: createRelativeEndpoint('payments/offers/applyOffer'),
  getSavedCardsListEndpoint: createRelativeEndpoint('payments/offers/refreshCard'),
};

export const apiConfig = {
  ...settings.buildInfo,
  apiBaseUrl: {
    in: createBaseUrls(settings.webShopDomains.in),
    default: createBaseUrls(settings.webShopDomains.default),
  },
  endpoints,
  /** Ids for the marketing script of the web shop. The app itself uses the id from the service keys instead. */
  moengage: {
    debug_logs: isTestBuild ? 1 : 0,
    in: createValuePerConcept((concept) => settings.serviceKeys.prod[concept].mgK.k),
    default: settings.moengageDefault,
  },
} as const;

/** Returns the URL of a shop's backend. It ends with "/". */
export function getApiBaseUrl(concept: ConceptKey | '' = '') {
  if (!concept) return '/';
  const { in: indianUrls, default: defaultUrls } = apiConfig.apiBaseUrl;
  return (indianUrls[concept]?.url ?? defaultUrls[concept]?.url) || '/';
}

/** Returns an endpoint with its complete URL. If the shop or the name is unknown, its type and URL are empty. */
export function getApiEndpointDetails(concept: ConceptKey | '' = '', name = ''): Endpoint {
  const endpoint = concept && Object.hasOwn(apiConfig.endpoints, name) && apiConfig.endpoints[name];
  if (!endpoint) return { type: '', url: '' };
  return { ...endpoint, url: (endpoint.type === 'RELATIVE' ? getApiBaseUrl(concept) : '') + endpoint.url };
}
