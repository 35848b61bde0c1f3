/** Deep links and commerce events of the link service. */
import { launchLink, onLink } from '../links';
import { recordSdkCall } from '../recorder';

/** What the service knows of an opened link. */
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

/** Reports the opening of the app, with or without a link, and every link after that. */
export function subscribe(onOpenComplete: (opening: LinkOpening) => void) {
  const report = (link: string) =>
    onOpenComplete({
      params: { '+clicked_branch_link': false, ...(link && { '+non_branch_link': link }) },
    });
  void launchLink().then(report);
  return onLink(report);
}

export const logEvent = (name: string, event: CommerceEvent) => recordSdkCall('branch', name, event);
