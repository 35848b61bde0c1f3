/**
 * Stand-in for the marketing SDK, in builds without it. Only records the calls for the sandbox. The SDK handles push
 * messages, messages in the app, the message inbox, events and user attributes.
 */
import { BUILD_CONCEPT } from 'build:concept';
import { sandboxUrl } from '../hosts';
import { recordSdkCall } from '../recorder';

export interface PushClick {
  platform?: string;
  data?: { payload?: PushPayload; app_extra?: PushExtra };
}
export interface PushExtra {
  moe_deeplink?: string;
  screenData?: { campaign_url?: string };
}
export interface PushPayload {
  gcm_webUrl?: string;
  campaign_url?: string;
  moe_webUrl?: string;
  app_extra?: PushExtra;
}

/** A message in the shopper's inbox. */
export interface InboxMessage {
  campaignId?: string;
  isClicked?: boolean;
  text?: { title?: string; message?: string };
  receivedTime?: string;
  media?: { url?: string };
  action?: readonly { actionType?: string; value?: string }[];
}

/** Fetches the messages of the sandbox's inbox. */
async function fetchAllMessages(): Promise<{ messages?: readonly InboxMessage[] }> {
  if (!sandboxUrl) return {};
  return (await fetch(`${sandboxUrl}/sandbox/inbox/${BUILD_CONCEPT}`)).json();
}

const createRecorder =
  (name: string) =>
  (data: object = {}) =>
    recordSdkCall('moengage', name, data);

export const moengage = {
  onPushClick: (_listener: (click: PushClick) => void) => undefined,
  initialise: (appId: string) => recordSdkCall('moengage', 'initialise', { appId }),
  initialiseInbox: (appId: string) => recordSdkCall('moengage', 'initialiseInbox', { appId }),
  fetchAllMessages,
  trackMessageClicked: createRecorder('trackMessageClicked'),
  registerForPush: createRecorder('registerForPush'),
  registerForProvisionalPush: createRecorder('registerForProvisionalPush'),
  requestPushPermission: createRecorder('requestPushPermission'),
  showInApp: createRecorder('showInApp'),
  showNudge: createRecorder('showNudge'),
  setAppStatus: (status: 'Install' | 'Update') => recordSdkCall('moengage', 'setAppStatus', { status }),
  identify: (ids: { uid: string; u_mb: string }) => recordSdkCall('moengage', 'identify', ids),
  logout: createRecorder('logout'),
  setAttribute: (name: string, value: string | number | boolean) =>
    recordSdkCall('moengage', 'setAttribute', { name, value }),
  trackEvent: (name: string, attributes: object) => recordSdkCall('moengage', name, attributes),
};
