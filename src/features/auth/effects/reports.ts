/** What analytics, marketing and the search service are told of a sign-in. Nobody waits for them. */

import { newMobileLoginEventTracker } from '@/services/reports';
import { logMoengageEvent, type SignInContext } from '@/services/reports/marketing';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import type { UserDetails } from '@/services/session/user';

export const reportStep = (eventAction: string, wentWell: boolean) =>
  void newMobileLoginEventTracker({ eventAction, eventLabel: 'regular', eventValue: wentWell ? 1 : 0 });

export const signInContext = (source: string, isLinked: boolean): SignInContext => ({
  isCheckoutFlow: source === 'Cart',
  linkStatus: isLinked ? 'linked' : 'skipped',
});

export function reportSignIn({ customerPK }: UserDetails, context: SignInContext) {
  reportStep('logged in', context.linkStatus === 'linked');
  logMoengageEvent('MOBILE_LOGGED_IN', context);
  void triggerUnbxdEvent({ data: {}, action: 'visitor', customerPK });
}
