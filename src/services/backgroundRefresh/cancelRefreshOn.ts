/** What the shopper asks for goes before what only keeps a page current. */
import { call, race, take } from 'typed-redux-saga';
import { postponeRefresh } from '../http';
import { withCleanup } from '../withCleanup';
import type { Worker } from '../workers';

/**
 * A renewal ends as soon as one of the actions comes: nobody waits for what they haven't asked for. Whoever has ended it,
 * its page asks again.
 */
export const cancelRefreshOn = <Payload>(
  types: string | string[],
  worker: Worker<Payload>,
): Worker<Payload> =>
  function* unasked(action) {
    if (!action.isBackgroundRefresh) return yield* worker(action);
    const renewal = withCleanup(
      () => worker(action),
      (wasEnded) => call(() => wasEnded && postponeRefresh()),
    );
    yield* race([renewal, take(types)]);
  };
