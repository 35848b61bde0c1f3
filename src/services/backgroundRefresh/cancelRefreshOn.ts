import { call, race, take } from 'typed-redux-saga';
import { withCleanup } from '../withCleanup';
import type { Worker } from '../workers';
import { postponeRefresh } from './failedRequests';

/**
 * Cancels the worker's background refresh when one of the actions is dispatched, so that the shopper doesn't wait for a
 * refresh that they didn't start. The page refreshes again later. Requests that the shopper started aren't cancelled.
 */
export const cancelRefreshOn = <Payload>(
  types: string | string[],
  worker: Worker<Payload>,
): Worker<Payload> =>
  function* cancellableWorker(action) {
    if (!action.isBackgroundRefresh) return yield* worker(action);
    const refresh = withCleanup(
      () => worker(action),
      (wasCancelled) =>
        call(() => {
          if (wasCancelled) postponeRefresh();
        }),
    );
    yield* race([refresh, take(types)]);
  };
