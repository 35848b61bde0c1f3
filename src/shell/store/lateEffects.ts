/** Effects whose code comes after the store: until then every action is kept, and then handed over in its order. */

import type { UnknownAction } from 'redux';
import createSagaMiddleware, { type Saga, stdChannel } from 'redux-saga';

export function createLateEffects() {
  const channel = stdChannel<UnknownAction>();
  const handOver = channel.put;
  const kept: UnknownAction[] = [];
  channel.put = (action) => {
    kept.push(action);
  };
  const middleware = createSagaMiddleware({ channel });

  return {
    middleware,
    start(saga: Saga) {
      middleware.run(saga);
      // What the first workers dispatch meanwhile has its turn at the end.
      for (const action of kept) handOver(action);
      kept.length = 0;
      channel.put = handOver;
    },
  };
}
