/** Calls the link service's SDK, which opens links and counts purchases. */
import { createSdkCaller } from '../createSdkCaller';
import type { CommerceEvent, LinkOpening } from './index';

const callBranch = createSdkCaller(
  'Link service',
  () => require('react-native-branch') as typeof import('react-native-branch'),
);

/**
 * Creates listeners that report each link once. On Android, the SDK reports a link with the app's own scheme again
 * whenever the shopper returns to the app, but doesn't call `onOpenStart` then.
 */
function createLinkListeners(onNewLink: (opening: LinkOpening) => void) {
  let lastLink: string | undefined;
  let isNewLinkExpected = false;
  return {
    onOpenStart() {
      isNewLinkExpected = true;
    },
    onOpenComplete(opening: LinkOpening) {
      const link = opening.params?.['+non_branch_link'];
      const isRepeated = link && link === lastLink && !isNewLinkExpected;
      if (isRepeated) return;
      onNewLink(opening);
      // Without a link, this was an error, or an iPhone's report that the shopper has returned to the app. The new link
      // may still follow.
      if (!link) return;
      isNewLinkExpected = false;
      lastLink = link;
    },
  };
}

export function onLinkOpening(listener: (opening: LinkOpening) => void) {
  const subscribing = callBranch(({ default: branch }) => branch.subscribe(createLinkListeners(listener)));
  return () => void subscribing.then((unsubscribe) => unsubscribe?.());
}

export const logEvent = (name: string, { items, transactionId, ...totals }: CommerceEvent) =>
  void callBranch(async ({ default: branch, BranchEvent }) => {
    const contents = items.map(({ canonicalIdentifier, contentMetadata, ...item }) =>
      branch.createBranchUniversalObject(canonicalIdentifier, {
        ...item,
        // Android would crash if the quantity were a string.
        contentMetadata: { ...contentMetadata, quantity: Number(contentMetadata.quantity) },
      }),
    );
    const event = { ...totals, transactionID: transactionId };
    await new BranchEvent(name, await Promise.all(contents), event).logEvent();
  });
