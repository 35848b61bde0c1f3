/** Reports to the marketing service: events, the app's version, and details of the signed-in shopper. */
import { settings } from 'build:settings';
import type { ShopperSummary } from '@/features/loyalty/state/shopperSummary';
import { device } from '@/platform/device';
import { moengage } from '@/platform/moengage';
import { reportSafely } from '@/services/reports/reportEvent';
import { isShopperSignedIn } from '@/services/session/userStatus';
import { readStoredValue, storeValue } from '@/services/storage';
import {
  type EventName,
  FIXED_ATTRIBUTES,
  MARKETING_EVENTS,
  type MarketingPayload,
  OMITTED_IF_EMPTY,
} from './marketingEvents';

/**
 * Returns the shopper's e-mail address. Returns an empty text if the sign-in service has generated the address, because
 * the shopper can't read e-mails that are sent there.
 */
const omitGeneratedEmail = (email: unknown) =>
  typeof email === 'string' && !email.includes(settings.generatedMailDomain) ? email : '';

const LAST_VERSION_KEY = 'version_key';

export interface SignInContext {
  isCheckoutFlow: boolean;
  /** "linked" if the account has the shopper's own e-mail address. */
  linkStatus: 'linked' | 'skipped';
}

/**
 * Reports an event with the attributes that `MARKETING_EVENTS` lists for it. Other fields of the payload aren't sent.
 */
export function logMoengageEvent<Name extends EventName>(name: Name, payload: MarketingPayload<Name>) {
  void reportSafely('Error logging Moengage event:', () => {
    const values: Readonly<Record<string, unknown>> = payload;
    const attributes: Record<string, unknown> = {};
    for (const entry of MARKETING_EVENTS[name]) {
      const [attribute, field] = typeof entry === 'string' ? [entry, entry] : entry;
      const value = values[field];
      const isOmitted = value == null || (value === '' && OMITTED_IF_EMPTY.includes(attribute));
      if (!isOmitted) attributes[attribute] = value;
    }
    moengage.trackEvent(name, { ...FIXED_ATTRIBUTES[name], ...attributes });
  });
}

export const logMoengageScreenView = (name: string) =>
  void reportSafely('Error logging Moengage MoEtrackScreenView:', () =>
    moengage.trackEvent('Screen Viewed', { screen_name: name }),
  );

/** Reports who the signed-in shopper is. If the app was installed or updated since the last start, reports this too. */
export async function logMoengageAppStart(mobile: string) {
  const lastVersion = await readStoredValue(LAST_VERSION_KEY);
  if (lastVersion !== device.version) {
    await storeValue(LAST_VERSION_KEY, device.version);
    moengage.setAppStatus(lastVersion ? 'Update' : 'Install');
  }
  if (await isShopperSignedIn()) moengage.identify({ uid: mobile, u_mb: mobile });
}

const toMarketingAttributes = ({ loyalty, ...shopper }: ShopperSummary) => ({
  USER_ATTRIBUTE_USER_NAME: shopper.firstName,
  USER_ATTRIBUTE_USER_FIRST_NAME: shopper.firstName,
  USER_ATTRIBUTE_USER_LAST_NAME: shopper.lastName,
  USER_ATTRIBUTE_USER_EMAIL: omitGeneratedEmail(shopper.email),
  USER_ATTRIBUTE_USER_MOBILE: shopper.signInMobile,
  USER_ATTRIBUTE_USER_GENDER: shopper.gender,
  'Birth Day': shopper.dateOfBirthDay,
  'Birth Month': shopper.dateOfBirthMonth,
  'KVZ Points': loyalty?.pointsAvailable ?? 0,
  'KVZ ID': loyalty?.cardNumber,
  'KVZ Linked Account': ['LINKED', 'JUST_LINKED'].includes(loyalty?.memberLinkingStatus ?? ''),
});

export const logMoengageUserData = (shopper: ShopperSummary) =>
  void reportSafely('Error logging Moengage logMoengageUserData:', () => {
    for (const [name, value] of Object.entries(toMarketingAttributes(shopper))) {
      moengage.setAttribute(name, value ?? '');
    }
  });

/** Names under which the web shop uses this code. */
export { logMoengageAppStart as logMoengageAppInfo, logMoengageScreenView as MoEtrackScreenView };
