/** The long-lived watchers and the worker that nearly every request uses. */
import { call, put, race, type SagaGenerator, take, takeEvery, takeLatest } from 'typed-redux-saga';
import type { RequestGroup } from '@/config/actionGroup';
import { logFailure } from '@/platform/log';
import { failureOf } from './http';
import { askAsShopper, type Shopper } from './session/shopper';

export interface StartAction<Payload> {
  type: string;
  payload: Payload;
}
export type Worker<Payload> = (action: StartAction<Payload>) => SagaGenerator<void>;
export type Task = () => SagaGenerator<void>;

/** A worker that fails is logged and ends nothing but itself. Only the kind of failure is logged, not its data. */
export const guarded = <Args extends unknown[]>(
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

/** Waits for one action type: `latest` cancels a run that is still under way, `every` lets them overlap. */
export const watch = <Payload>(type: string, take: 'every' | 'latest', worker: Worker<Payload>): Task =>
  function* watcher() {
    yield* (take === 'every' ? takeEvery : takeLatest)(type, guarded(type, worker));
  };

/** Ends the worker when the action comes: whatever it was waiting for is no longer wanted. */
export const endedBy = <Payload>(type: string, worker: Worker<Payload>): Worker<Payload> =>
  function* endable(action) {
    yield* race({ done: call(worker, action), ended: take(type) });
  };

/** The usual worker: ask in the shopper's name, then store the answer or the failure. */
export const requestWorker = <Query, Data>(
  group: RequestGroup,
  ask: (query: Query, shopper: Shopper) => Promise<Data>,
): Worker<Query> =>
  function* requestWorkerFor({ payload }) {
    try {
      const answer = yield* askAsShopper(ask, payload);
      yield* put({ type: group.FULFILLED, payload: answer });
    } catch (error) {
      yield* put({ type: group.REJECTED, payload: failureOf(error) });
    }
  };
