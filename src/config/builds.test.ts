import { settings } from 'build:settings';

/** The configuration as a build of that name has it. */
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
] as const)('a build named %s has the keys of %s and the %s offers', (build, environment, offers) => {
  const { getUnbxdSiteKey, getApiBaseUrl, getApiEndpointDetails } = configurationOf(build);
  expect(getUnbxdSiteKey('torvo')).toBe(settings.serviceKeys[environment].torvo.unbxd.ubdSK);
  expect(getApiBaseUrl('torvo')).toBe(`https://${build}.torvo.example/`);
  expect(getApiEndpointDetails('torvo', 'getBankOfferFromPayUEndpoint')).toEqual({
    type: 'ABSOLUTE',
    url: `https://${settings.offerHosts[offers]}/offers/transactions/validate`,
  });
});

test('a service without a key in this build has an empty one', () => {
  expect(configurationOf('preprod').getUnbxdSiteKey('torvo')).toBe('');
  expect(configurationOf('uat1').getMsClarityKey('torvo')).toBe('');
});

test.each([
  ['torvo', 'getBankOffersEndpoint', 'RELATIVE', 'https://www.torvo.example/payments/offers/bank'],
  ['torvo', 'toString', '', ''],
  ['', 'getBankOffersEndpoint', '', ''],
] as const)('shop "%s" finds %s', (concept, name, type, url) => {
  const { getApiEndpointDetails } = configurationOf('www');
  expect(getApiEndpointDetails(concept, name)).toEqual({ type, url });
});
