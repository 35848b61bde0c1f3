/** What the shopper asks for goes before what only keeps a page current. */
import { call, race, take } from 'typed-redux-saga';
import { postpone } from './http';
import { withLast } from './untilDone';
import type { Worker } from './workers';

/**
 * A renewal ends as soon as one of the actions comes: nobody waits for what they haven't asked for. Whoever has ended it,
 * its page asks again.
 */
export const givingWayTo = <Payload>(types: string | string[], worker: Worker<Payload>): Worker<Payload> =>
  function* unasked(action) {
    if (!action.isRenewal) return yield* worker(action);
    const renewal = withLast(
      () => worker(action),
      (wasEnded) => call(() => wasEnded && postpone()),
    );
    yield* race([renewal, take(types)]);
  };
