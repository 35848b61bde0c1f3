/** Calls the marketing SDK. Native code has already started it (`sdks/moengage.ts`). */
import { createSdkCaller } from '../createSdkCaller';
import type { moengage as recorder } from './index';

const callMoengage = createSdkCaller(
  'Marketing',
  () => require('react-native-moengage') as typeof import('react-native-moengage'),
);

export const moengage: typeof recorder = {
  onPushClick: (listener) =>
    void callMoengage(({ default: sdk }) =>
      // The SDK declares the event as a Map, but sends a plain object.
      sdk.setEventListener('pushClicked', (click: object) => listener(click)),
    ),
  initialise: (appId) => void callMoengage(({ default: sdk }) => sdk.initialize(appId)),
  // The inbox is a separate package that needs an older SDK, so phones have no inbox.
  initialiseInbox: () => undefined,
  fetchAllMessages: async () => ({}),
  trackMessageClicked: () => undefined,
  registerForPush: () => void callMoengage(({ default: sdk }) => sdk.registerForPush()),
  registerForProvisionalPush: () => void callMoengage(({ default: sdk }) => sdk.registerForProvisionalPush()),
  requestPushPermission: () => void callMoengage(({ default: sdk }) => sdk.requestPushPermissionAndroid()),
  showInApp: () => void callMoengage(({ default: sdk }) => sdk.showInApp()),
  showNudge: () => void callMoengage(({ default: sdk }) => sdk.showNudge()),
  setAppStatus: (status) =>
    void callMoengage(({ default: sdk, MoEAppStatus }) => sdk.setAppStatus(MoEAppStatus[status])),
  identify: (ids) => void callMoengage(({ default: sdk }) => sdk.identifyUser(ids)),
  logout: () => void callMoengage(({ default: sdk }) => sdk.logout()),
  setAttribute: (name, value) => void callMoengage(({ default: sdk }) => sdk.setUserAttribute(name, value)),
  trackEvent: (name, attributes) =>
    void callMoengage(({ default: sdk, MoEProperties }) => {
      const properties = new MoEProperties();
      for (const [attribute, value] of Object.entries(attributes)) properties.addAttribute(attribute, value);
      sdk.trackEvent(name, properties);
    }),
};
