import { type SagaGenerator, take } from 'typed-redux-saga';
import { warnDeveloper } from '@/platform/log';
import { watchedTypes } from '@/services/workers';
import { Reducers } from './reducers';

const OF_REQUEST = /_(START|FULFILLED)$/;

/** Names what nobody listens to: its type is wrong, or its watcher or slice is missing from the feature's list. */
export function* nameUnheard(): SagaGenerator<void> {
  const heard = new Set([...Reducers().types, ...watchedTypes]);
  while (true) {
    const { type } = yield* take('*');
    if (heard.has(type) || !OF_REQUEST.test(type)) continue;
    heard.add(type);
    warnDeveloper(`Nobody listens to ${type}`);
  }
}
