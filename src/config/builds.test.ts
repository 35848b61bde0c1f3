import { settings } from 'build:settings';

/** Returns the configuration of a build with this name. */
function configurationOf(build: string) {
  jest.resetModules();
  jest.doMock('build:settings', () => ({ settings: { ...settings, buildInfo: { build, debug: false } } }));
  const addresses: typeof import('./apiConfig') = require('./apiConfig');
  const keys: typeof import('./serviceKeys') = require('./serviceKeys');
  return { ...addresses, ...keys };
}

test.each([
  ['www', 'prod', 'production'],
  ['alpha', 'prod', 'production'],
  ['beta', 'prod', 'production'],
  ['prod', 'prod', 'production'],
  ['uatin', 'uatin', 'production'],
  ['uat1', 'uat1', 'test'],
  ['uat2', 'uat2', 'test'],
  ['uat5', 'uat2', 'test'],
] as const)('the build "%s" uses the keys of %s and the %s host for offers', (build, environment, offers) => {
  const { getUnbxdSiteKey, getApiBaseUrl, getApiEndpointDetails } = configurationOf(build);
  expect(getUnbxdSiteKey('torvo')).toBe(settings.serviceKeys[environment].torvo.unbxd.ubdSK);
  expect(getApiBaseUrl('torvo')).toBe(`https://${build}.torvo.example/`);
  expect(getApiEndpointDetails('torvo', 'getBankOfferFromPayUEndpoint')).toEqual({
    type: 'ABSOLUTE',
    url: `https://${settings.offerHosts[offers]}/offers/transactions/validate`,
  });
});

test('a service that has no key in this build gets an empty text as its key', () => {
  expect(configurationOf('preprod').getUnbxdSiteKey('torvo')).toBe('');
  expect(configurationOf('uat1').getMsClarityKey('torvo')).toBe('');
});

test.each([
  ['torvo', 'getBankOffersEndpoint', 'RELATIVE', 'https://www.torvo.example/payments/offers/bank'],
  ['torvo', 'toString', '', ''],
  ['', 'getBankOffersEndpoint', '', ''],
] as const)('the shop "%s" finds the endpoint %s', (concept, name, type, url) => {
  const { getApiEndpointDetails } = configurationOf('www');
  expect(getApiEndpointDetails(concept, name)).toEqual({ type, url });
});
