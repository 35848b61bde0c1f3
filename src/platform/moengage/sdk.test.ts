import { DeviceEventEmitter, Platform } from 'react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import { moengage } from './sdk';

const done = () => undefined;
const METHODS = [
  ...['initialize', 'registerForPush', 'registerForProvisionalPush', 'requestPushPermissionAndroid'],
  ...['showInApp', 'showNudge', 'setAppStatus', 'identifyUser', 'logout', 'setUserAttribute', 'trackEvent'],
  ...['addListener', 'removeListeners'],
];

test('a phone without its native half goes on without marketing', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  moengage.onPushClick(done);
  moengage.initialise('KEY');
  moengage.trackEvent('EVENT_LOGIN', { 'Mobile Number': '9876543210' });
  expect(logged.mock.calls).toEqual(Array(3).fill(['Marketing failed:', expect.any(String)]));
  expect(await moengage.fetchAllMessages()).toEqual({});
  logged.mockRestore();
});

describe('with it', () => {
  const tapped = jest.fn();
  let told: unknown[][];
  beforeAll(() => {
    const methods = Object.fromEntries(METHODS.map((method) => [method, done]));
    told = mockNativeModules({ MoEReactBridge: methods });
    moengage.onPushClick(tapped);
    moengage.initialise('KEY');
  });
  beforeEach(() => {
    told.length = 0;
  });
  afterEach(() => jest.restoreAllMocks());

  const shopper = { uid: '9876543210', u_mb: '9876543210' };
  const purchase = { mo_revenue: 499, 'Product Name': ['Kurta'], 'Brellin ID': '' };

  test.each<[what: string, tell: () => void, call: [method: string, payload?: object]]>([
    ['iOS registers for pushes', () => moengage.registerForPush(), ['registerForPush']],
    ['and for quiet ones', () => moengage.registerForProvisionalPush(), ['registerForProvisionalPush']],
    ['a message may show', () => moengage.showInApp(), ['showInApp', {}]],
    ['a nudge may show anywhere', () => moengage.showNudge(), ['showNudge', { data: { position: 'any' } }]],
    [
      'a first start',
      () => moengage.setAppStatus('Install'),
      ['setAppStatus', { data: { appStatus: 'INSTALL' } }],
    ],
    [
      'a new version',
      () => moengage.setAppStatus('Update'),
      ['setAppStatus', { data: { appStatus: 'UPDATE' } }],
    ],
    ['a sign-in', () => moengage.identify(shopper), ['identifyUser', { data: { identity: shopper } }]],
    ['a sign-out', () => moengage.logout(), ['logout', {}]],
    [
      'something about the shopper',
      () => moengage.setAttribute('USER_ATTRIBUTE_USER_FIRST_NAME', 'Asha'),
      [
        'setUserAttribute',
        { data: { attributeName: 'USER_ATTRIBUTE_USER_FIRST_NAME', attributeValue: 'Asha' } },
      ],
    ],
    [
      'an event',
      () => moengage.trackEvent('EVENT_PURCHASE', purchase),
      [
        'trackEvent',
        { data: { eventName: 'EVENT_PURCHASE', eventAttributes: { generalAttributes: purchase } } },
      ],
    ],
  ])('%s', (_, tell, [method, payload]) => {
    tell();
    const calls = told.map(([name, ...texts]) => [name, ...texts.map((text) => JSON.parse(String(text)))]);
    const account = { accountMeta: { appId: 'KEY' } };
    expect(calls).toMatchObject([payload ? [method, { ...account, ...payload }] : [method]]);
  });

  test('Android asks for the permission to post', () => {
    jest.replaceProperty(Platform, 'OS', 'android');
    moengage.requestPushPermission();
    expect(told).toEqual([['requestPushPermissionAndroid']]);
  });

  test('a tapped push comes with what the campaign put into it', () => {
    const data = { platform: 'android', payload: { gcm_webUrl: '/in/en/c/a' } };
    const message = { accountMeta: { appId: 'KEY' }, data };
    DeviceEventEmitter.emit('MoEPushClicked', { payload: JSON.stringify(message) });
    expect(tapped.mock.calls).toMatchObject([[{ platform: 'android', data: { payload: data.payload } }]]);
  });
});
