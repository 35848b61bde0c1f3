/**
 * Stand-in for the link service's SDK, in builds without it. Links come from the phone, and events are only recorded
 * for the sandbox.
 */
import { getLaunchLink, onLink } from '../links';
import { recordSdkCall } from '../recorder';

/** Data about a link that opened the app. Links that the link service didn't create are in `+non_branch_link`. */
export interface LinkParams {
  '+clicked_branch_link'?: boolean;
  '+non_branch_link'?: string;
  $canonical_url?: string;
  $deeplink_data?: string;
}

export interface LinkOpening {
  error?: string | null;
  params?: LinkParams;
}

export interface CommerceEvent {
  items: readonly {
    canonicalIdentifier: string;
    title: string;
    contentImageUrl: string;
    contentMetadata: { price: number; currency: string; quantity: number | string; sku: string };
  }[];
  revenue: number;
  currency: string;
  transactionId?: string;
}

/** Calls the listener when the app opens, with or without a link, and for every link after that. */
export function onLinkOpening(listener: (opening: LinkOpening) => void) {
  const reportLink = (link: string) =>
    listener({
      params: { '+clicked_branch_link': false, ...(link && { '+non_branch_link': link }) },
    });
  void getLaunchLink().then(reportLink);
  return onLink(reportLink);
}

export const logEvent = (name: string, event: CommerceEvent) => recordSdkCall('branch', name, event);
