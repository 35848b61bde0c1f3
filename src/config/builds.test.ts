import { settings } from 'build:settings';

/** Loads the configuration as a build with this name would. */
function loadConfiguration(build: string) {
  jest.resetModules();
  jest.doMock('build:settings', () => ({ settings: { ...settings, buildInfo: { build, debug: false } } }));
  const apiConfig: typeof import('./apiConfig') = require('./apiConfig');
  const serviceKeys: typeof import('./serviceKeys') = require('./serviceKeys');
  return { ...apiConfig, ...serviceKeys };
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
] as const)(
  'the build "%s" uses the service keys of "%s" and the %s host for bank offers',
  (build, environment, offers) => {
    const { getUnbxdSiteKey, getApiBaseUrl, getApiEndpointDetails } = loadConfiguration(build);
    expect(getUnbxdSiteKey('torvo')).toBe(settings.serviceKeys[environment].torvo.unbxd.ubdSK);
    expect(getApiBaseUrl('torvo')).toBe(`https://${build}.torvo.example/`);
    expect(getApiEndpointDetails('torvo', 'getBankOfferFromPayUEndpoint')).toEqual({
      type: 'ABSOLUTE',
      url: `https://${settings.offerHosts[offers]}/offers/transactions/validate`,
    });
  },
);

test('if a build has no key for a service, the key is an empty text', () => {
  expect(loadConfiguration('preprod').getUnbxdSiteKey('torvo')).toBe('');
  expect(loadConfiguration('uat1').getMsClarityKey('torvo')).toBe('');
});

test.each([
  ['torvo', 'getBankOffersEndpoint', 'RELATIVE', 'https://www.torvo.example/payments/offers/bank'],
  ['torvo', 'toString', '', ''],
  ['', 'getBankOffersEndpoint', '', ''],
] as const)(
  'for the shop "%s", the endpoint "%s" has the type "%s" and the URL "%s"',
  (concept, name, type, url) => {
    const { getApiEndpointDetails } = loadConfiguration('www');
    expect(getApiEndpointDetails(concept, name)).toEqual({ type, url });
  },
);
