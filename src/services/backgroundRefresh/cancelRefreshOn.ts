import { call, race, take } from 'typed-redux-saga';
import { withCleanup } from '../withCleanup';
import type { Worker } from '../workers';
import { countMissedUpdate } from './missedUpdates';

/**
 * Returns a worker whose background refresh is cancelled when an action of the given types is dispatched. Otherwise,
 * the shopper's own action would have to wait for the refresh. The page refreshes again later. Requests that aren't a
 * background refresh are never cancelled.
 */
export const cancelRefreshOn = <Payload>(
  cancelTypes: string | string[],
  worker: Worker<Payload>,
): Worker<Payload> =>
  function* cancellableWorker(action) {
    if (!action.isBackgroundRefresh) return yield* worker(action);
    const refresh = withCleanup(
      () => worker(action),
      function* refreshLaterIfCancelled(wasCancelled) {
        if (wasCancelled) yield* call(countMissedUpdate);
      },
    );
    yield* race([refresh, take(cancelTypes)]);
  };
