import { type SagaGenerator, take } from 'typed-redux-saga';
import { hint } from '@/platform/log';
import { watched } from '@/services/workers';
import { Reducers } from './reducers';

const OF_REQUEST = /_(START|FULFILLED)$/;

/** Names what nobody listens to: its type is wrong, or its watcher or slice is missing from the feature's list. */
export function* nameUnheard(): SagaGenerator<void> {
  const heard = new Set([...Reducers().types, ...watched]);
  while (true) {
    const { type } = yield* take('*');
    if (heard.has(type) || !OF_REQUEST.test(type)) continue;
    heard.add(type);
    hint(`Nobody listens to ${type}`);
  }
}
