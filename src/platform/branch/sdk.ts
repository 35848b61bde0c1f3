/** The link service itself. */
import { guarded } from '../guarded';
import type { CommerceEvent, LinkOpening } from './index';

const links = guarded(
  'Link service',
  () => require('react-native-branch') as typeof import('react-native-branch'),
);

/** The last link opened in this process that is not the service's own. */
let lastForeign: string | undefined;

/**
 * At each return to the app, Android's service reports a link of the app's own scheme anew. Only where it has told of a
 * start before is the link new too.
 */
function withoutRepeats(report: (opening: LinkOpening) => void) {
  let isNew = false;
  // The first start may have come before anybody listened. But a new activity may still hold the last link.
  let isFirst = true;
  return {
    onOpenStart() {
      isNew = true;
    },
    onOpenComplete(opening: LinkOpening) {
      const foreign = opening.params?.['+non_branch_link'];
      if (foreign && !isNew && (!isFirst || foreign === lastForeign)) return;
      report(opening);
      // What could not be opened may still come.
      if (opening.error) return;
      isNew = false;
      isFirst = false;
      if (foreign) lastForeign = foreign;
    },
  };
}

export function subscribe(onOpenComplete: (opening: LinkOpening) => void) {
  const subscribed = links(({ default: branch }) => branch.subscribe(withoutRepeats(onOpenComplete)));
  return () => void subscribed.then((stop) => stop?.());
}

export const logEvent = (name: string, { items, transactionId, ...sums }: CommerceEvent) =>
  void links(async ({ default: branch, BranchEvent }) => {
    const contents = items.map(({ canonicalIdentifier, contentMetadata, ...item }) =>
      branch.createBranchUniversalObject(canonicalIdentifier, {
        ...item,
        // Android would stop the app over a quantity that comes as text.
        contentMetadata: { ...contentMetadata, quantity: Number(contentMetadata.quantity) },
      }),
    );
    const event = { ...sums, transactionID: transactionId };
    await new BranchEvent(name, await Promise.all(contents), event).logEvent();
  });
