import { DeviceEventEmitter, Platform } from 'react-native';
import { mockNativeModules } from '../../../jest/nativeModules';
import { moengage } from './sdk';

const doNothing = () => undefined;
const METHODS = [
  ...['initialize', 'registerForPush', 'registerForProvisionalPush', 'requestPushPermissionAndroid'],
  ...['showInApp', 'showNudge', 'setAppStatus', 'identifyUser', 'logout', 'setUserAttribute', 'trackEvent'],
  ...['addListener', 'removeListeners'],
];

test("if the marketing SDK's native code is missing, calls to it only log errors", async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  moengage.onPushClick(doNothing);
  moengage.initialise('KEY');
  moengage.trackEvent('EVENT_LOGIN', { 'Mobile Number': '9876543210' });
  expect(logged.mock.calls).toEqual(Array(3).fill(['Marketing failed:', expect.any(String)]));
  expect(await moengage.fetchAllMessages()).toEqual({});
  logged.mockRestore();
});

describe('with the native code', () => {
  const onPushClick = jest.fn();
  let nativeCalls: unknown[][];
  beforeAll(() => {
    const methods = Object.fromEntries(METHODS.map((method) => [method, doNothing]));
    nativeCalls = mockNativeModules({ MoEReactBridge: methods });
    moengage.onPushClick(onPushClick);
    moengage.initialise('KEY');
  });
  beforeEach(() => {
    nativeCalls.length = 0;
  });
  afterEach(() => jest.restoreAllMocks());

  const shopper = { uid: '9876543210', u_mb: '9876543210' };
  const purchase = { mo_revenue: 499, 'Product Name': ['Kurta'], 'Brellin ID': '' };

  const reports: [what: string, report: () => void, call: [method: string, payload?: object]][] = [
    ['a registration for push messages', () => moengage.registerForPush(), ['registerForPush']],
    [
      'a registration for silent push messages',
      () => moengage.registerForProvisionalPush(),
      ['registerForProvisionalPush'],
    ],
    ['that a message may be shown', () => moengage.showInApp(), ['showInApp', {}]],
    [
      'that a nudge may be shown anywhere',
      () => moengage.showNudge(),
      ['showNudge', { data: { position: 'any' } }],
    ],
    [
      'the first start of the app',
      () => moengage.setAppStatus('Install'),
      ['setAppStatus', { data: { appStatus: 'INSTALL' } }],
    ],
    [
      'an update of the app',
      () => moengage.setAppStatus('Update'),
      ['setAppStatus', { data: { appStatus: 'UPDATE' } }],
    ],
    ['a sign-in', () => moengage.identify(shopper), ['identifyUser', { data: { identity: shopper } }]],
    ['a sign-out', () => moengage.logout(), ['logout', {}]],
    [
      'an attribute of the shopper',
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
  ];

  test.each(reports)('the marketing SDK gets %s', (_, report, [method, payload]) => {
    report();
    const calls = nativeCalls.map(([name, ...texts]) => [
      name,
      ...texts.map((text) => JSON.parse(String(text))),
    ]);
    const account = { accountMeta: { appId: 'KEY' } };
    expect(calls).toMatchObject([payload ? [method, { ...account, ...payload }] : [method]]);
  });

  test('Android asks for the permission to show notifications', () => {
    jest.replaceProperty(Platform, 'OS', 'android');
    moengage.requestPushPermission();
    expect(nativeCalls).toEqual([['requestPushPermissionAndroid']]);
  });

  test("the listener gets the campaign's data when a push message is tapped", () => {
    const data = { platform: 'android', payload: { gcm_webUrl: '/in/en/c/a' } };
    const message = { accountMeta: { appId: 'KEY' }, data };
    DeviceEventEmitter.emit('MoEPushClicked', { payload: JSON.stringify(message) });
    expect(onPushClick.mock.calls).toMatchObject([
      [{ platform: 'android', data: { payload: data.payload } }],
    ]);
  });
});
