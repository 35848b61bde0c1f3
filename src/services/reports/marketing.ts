/** What the marketing SDK is told about the app and its shopper. */
import { settings } from 'build:settings';
import type { LandingPageData } from '@/features/loyalty/state/landingPage';
import { device } from '@/platform/device';
import { moengage } from '@/platform/moengage';
import { quietly } from '@/services/reports/report';
import { hasSession } from '@/services/session/userStatus';
import { getKey, setKey } from '@/services/storage';
import { EVENTS, type EventName, FIXED, NEVER_EMPTY, type Payload } from './marketingEvents';

/** Addresses that the sign-in service made up are nobody's. */
const realAddress = (email: unknown) =>
  typeof email === 'string' && !email.includes(settings.generatedMailDomain) ? email : '';

const VERSION_SEEN = 'version_key';

export interface SignInContext {
  isCheckoutFlow: boolean;
  /** Whether the account has an e-mail address of the shopper's own. */
  linkStatus: 'linked' | 'skipped';
}

/** Marketing learns what the event's table names, and no more. */
export function logMoengageEvent<Name extends EventName>(name: Name, payload: Payload<Name>) {
  void quietly('Error logging Moengage event:', () => {
    const known: Readonly<Record<string, unknown>> = payload;
    const attributes = EVENTS[name].flatMap((entry) => {
      const [attribute, member] = typeof entry === 'string' ? [entry, entry] : entry;
      const value = known[member];
      return value == null || (value === '' && NEVER_EMPTY.includes(attribute)) ? [] : [[attribute, value]];
    });
    moengage.trackEvent(name, { ...FIXED[name], ...Object.fromEntries(attributes) });
  });
}

export const MoEtrackScreenView = (name: string) =>
  void quietly('Error logging Moengage MoEtrackScreenView:', () =>
    moengage.trackEvent('Screen Viewed', { screen_name: name }),
  );

/** Tells a first start from the first start of a new version, and who is signed in. */
export async function logMoengageAppInfo(mobile: string) {
  const seen = await getKey(VERSION_SEEN);
  if (seen !== device.version) {
    await setKey(VERSION_SEEN, device.version);
    moengage.setAppStatus(seen ? 'Update' : 'Install');
  }
  if (await hasSession()) moengage.identify({ uid: mobile, u_mb: mobile });
}

const attributesOf = ({ loyalty, ...shopper }: LandingPageData) => ({
  USER_ATTRIBUTE_USER_NAME: shopper.firstName,
  USER_ATTRIBUTE_USER_FIRST_NAME: shopper.firstName,
  USER_ATTRIBUTE_USER_LAST_NAME: shopper.lastName,
  USER_ATTRIBUTE_USER_EMAIL: realAddress(shopper.email),
  USER_ATTRIBUTE_USER_MOBILE: shopper.signInMobile,
  USER_ATTRIBUTE_USER_GENDER: shopper.gender,
  'Birth Day': shopper.dateOfBirthDay,
  'Birth Month': shopper.dateOfBirthMonth,
  'KVZ Points': loyalty?.pointsAvailable ?? 0,
  'KVZ ID': loyalty?.cardNumber,
  'KVZ Linked Account': ['LINKED', 'JUST_LINKED'].includes(loyalty?.memberLinkingStatus ?? ''),
});

export const logMoengageUserData = (shopper: LandingPageData) =>
  void quietly('Error logging Moengage logMoengageUserData:', () => {
    for (const [name, value] of Object.entries(attributesOf(shopper))) {
      moengage.setAttribute(name, value ?? '');
    }
  });
