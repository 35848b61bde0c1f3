/** Reports sign-ins to analytics, marketing and the search service. Callers don't wait for these reports. */
import { reportSignInEvent } from '@/services/reports';
import { logMoengageEvent, type SignInContext } from '@/services/reports/marketing';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import type { UserDetails } from '@/services/session/user';

export const reportSignInStep = (eventAction: string, { isSuccess }: { isSuccess: boolean }) =>
  void reportSignInEvent({ eventAction, eventLabel: 'regular', eventValue: isSuccess ? 1 : 0 });

/** Reports a completed step. Its value isn't its success, but whether the account has an email address. */
export const reportCompletedStep = (eventAction: string, { hasEmail }: { hasEmail: boolean }) =>
  void reportSignInEvent({ eventAction, eventLabel: 'regular', eventValue: hasEmail ? 1 : 0 });

export const createSignInContext = (sourcePage: string, hasLinkedEmail: boolean): SignInContext => ({
  isCheckoutFlow: sourcePage === 'Cart',
  linkStatus: hasLinkedEmail ? 'linked' : 'skipped',
});

export function reportSignIn({ customerPK }: UserDetails, context: SignInContext) {
  reportCompletedStep('logged in', { hasEmail: context.linkStatus === 'linked' });
  logMoengageEvent('MOBILE_LOGGED_IN', context);
  void triggerUnbxdEvent({ data: {}, action: 'visitor', customerPK });
}
