/** The long-lived watchers and the worker that nearly every request uses. */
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
  /** What is there stays until its successor has come: the slice isn't told that none could be had. */
  isBackgroundRefresh?: boolean;
}
export type Worker<Payload> = (action: StartAction<Payload>) => SagaGenerator<void>;
export type Task = () => SagaGenerator<void>;

/** A worker that fails is logged and ends nothing but itself. Only the kind of failure is logged, not its data. */
export const withErrorLog = <Args extends unknown[]>(
  name: string,
  worker: (...args: Args) => SagaGenerator<unknown>,
) =>
  function* guardedWorker(...args: Args): SagaGenerator<void> {
    try {
      yield* worker(...args);
    } catch (error) {
      logFailure(`${name}:`, error);
    }
  };

/** Ends the worker when one of the actions comes. The request it worked for is then as if never made. */
export const cancelOn = <Payload>(types: string | string[], worker: Worker<Payload>): Worker<Payload> =>
  function* endable(action) {
    const { ended } = yield* race({ done: call(worker, action), ended: take(types) });
    if (ended) yield* put({ type: toDroppedType(action.type) });
  };

const TAKES = { every: takeEvery, latest: takeLatest, leading: takeLeading };

/**
 * Waits for one action type: `latest` cancels a run that is still under way, `every` lets them overlap, `leading`
 * drops whatever comes meanwhile.
 */
type Watch = <Payload>(type: string, take: keyof typeof TAKES, worker: Worker<Payload>) => Task;

/** The types that watchers wait for by now. */
export const watchedTypes = new Set<string>();

/** For work that concerns no shopper: public pages and lists, the configuration, the session itself. */
export const watchAcrossSessions: Watch = (type, take, worker) =>
  function* watcher() {
    watchedTypes.add(type);
    yield* TAKES[take](type, withErrorLog(type, worker));
  };

/**
 * The usual watcher. Its workers belong to the shopper who is there when they start, and end when that changes:
 * what they have yet to ask, store or report would be taken for the next shopper's.
 */
export const watch: Watch = (type, take, worker) =>
  watchAcrossSessions(type, take, cancelOn(Object.values(SESSION), worker));

/** The usual worker: ask in the shopper's name, then store the answer or the failure. */
export const createRequestWorker = <Query, Data>(
  group: RequestGroup,
  ask: (query: Query, shopper: Shopper) => Promise<Data>,
  isWorthRepeating?: (error: unknown) => boolean,
): Worker<Query> =>
  function* requestWorkerFor({ payload, isBackgroundRefresh }) {
    try {
      const answer = yield* requestAsShopper(ask, payload, isWorthRepeating);
      yield* put({ type: group.FULFILLED, payload: answer });
    } catch (error) {
      const failure = toApiFailure(error);
      // A service that says no has answered: the order that was on its way has come, say.
      if (isBackgroundRefresh && isTemporaryFailure(failure)) throw error;
      yield* put({ type: group.REJECTED, payload: failure });
    }
  };
