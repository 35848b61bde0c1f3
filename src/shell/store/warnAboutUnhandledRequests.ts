import { type SagaGenerator, take } from 'typed-redux-saga';
import { warnDeveloper } from '@/platform/log';
import { watchedTypes } from '@/services/workers';
import { createRootReducer } from './reducers';

const REQUEST_TYPE = /_(START|FULFILLED)$/;

/**
 * Warns developers of a request action that no watcher or slice handles: its type is wrong, or the watcher or slice is
 * missing from the feature's list.
 */
export function* warnAboutUnhandledRequests(): SagaGenerator<void> {
  const knownTypes = new Set([...createRootReducer().types, ...watchedTypes]);
  while (true) {
    const { type } = yield* take('*');
    if (knownTypes.has(type) || !REQUEST_TYPE.test(type)) continue;
    // Warns only once for each type.
    knownTypes.add(type);
    warnDeveloper(`No watcher or slice handles ${type}`);
  }
}
