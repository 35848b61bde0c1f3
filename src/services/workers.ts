/** Creates watchers, which wait for an action and start a worker, and the worker that most requests use. */
import {
  call,
  put,
  race,
  type SagaGenerator,
  take,
  takeEvery,
  takeLatest,
  takeLeading,
} from 'typed-redux-saga';
import type { RequestGroup } from '@/config/actionGroup';
import { SESSION } from '@/config/actionTypes';
import { logFailure } from '@/platform/log';
import { isTemporaryFailure, toApiFailure } from './http';
import { requestAsShopper, type Shopper } from './session/shopper';
import { toDroppedType } from './slices/requestSlice';

export interface StartAction<Payload> {
  type: string;
  payload: Payload;
  /**
   * Set if the request only refreshes data that is on the screen. If no response arrives, the slice keeps this data.
   */
  isBackgroundRefresh?: boolean;
}
export type Worker<Payload> = (action: StartAction<Payload>) => SagaGenerator<void>;
export type Task = () => SagaGenerator<void>;

/**
 * Catches and logs the worker's errors, so that it doesn't stop other workers. Logs only the type of an error, not its
 * data.
 */
export const withErrorLog = <Args extends unknown[]>(
  name: string,
  worker: (...args: Args) => SagaGenerator<unknown>,
) =>
  function* workerWithErrorLog(...args: Args): SagaGenerator<void> {
    try {
      yield* worker(...args);
    } catch (error) {
      logFailure(`${name}:`, error);
    }
  };

/**
 * Cancels the worker when one of the actions is dispatched, and resets its slice, as if the request had never started.
 */
export const cancelOn = <Payload>(types: string | string[], worker: Worker<Payload>): Worker<Payload> =>
  function* cancellableWorker(action) {
    const { cancellingAction } = yield* race({
      isDone: call(worker, action),
      cancellingAction: take(types),
    });
    if (cancellingAction) yield* put({ type: toDroppedType(action.type) });
  };

const TAKE_EFFECTS = { every: takeEvery, latest: takeLatest, leading: takeLeading };

/**
 * Creates a watcher for one action type. `mode` says what happens if the action is dispatched while a worker is
 * running:
 * - `every`: a second worker runs beside the first
 * - `latest`: the first worker is cancelled
 * - `leading`: the new action is ignored
 */
type Watch = <Payload>(type: string, mode: keyof typeof TAKE_EFFECTS, worker: Worker<Payload>) => Task;

/** Action types that have a watcher. In development, the app warns about requests without one. */
export const watchedTypes = new Set<string>();

/**
 * Like `watch`, but its workers continue when the shopper signs in or out. Use it for data that is the same for
 * everybody.
 */
export const watchAcrossSessions: Watch = (type, mode, worker) =>
  function* watcher() {
    watchedTypes.add(type);
    yield* TAKE_EFFECTS[mode](type, withErrorLog(type, worker));
  };

/**
 * Creates the usual watcher. Its workers are cancelled when the shopper signs in or out, because their requests and
 * results would otherwise count for the next shopper.
 */
export const watch: Watch = (type, mode, worker) =>
  watchAcrossSessions(type, mode, cancelOn(Object.values(SESSION), worker));

/**
 * Creates the usual worker. It sends a request as the current shopper, and stores the response or the error in the
 * slice of the action group. `isWorthRepeating` selects errors after which the request is sent once more.
 */
export const createRequestWorker = <Query, Data>(
  group: RequestGroup,
  sendRequest: (query: Query, shopper: Shopper) => Promise<Data>,
  isWorthRepeating?: (error: unknown) => boolean,
): Worker<Query> =>
  function* requestWorker({ payload, isBackgroundRefresh }) {
    try {
      const response = yield* requestAsShopper(sendRequest, payload, isWorthRepeating);
      yield* put({ type: group.FULFILLED, payload: response });
    } catch (error) {
      const failure = toApiFailure(error);
      // A background refresh that got no response leaves the old data on the screen. An error response replaces it,
      // because the data may be gone: an order that was being delivered has arrived, for example.
      if (isBackgroundRefresh && isTemporaryFailure(failure)) throw error;
      yield* put({ type: group.REJECTED, payload: failure });
    }
  };
