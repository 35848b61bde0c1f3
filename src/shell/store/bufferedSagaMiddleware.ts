/** Saga middleware for sagas whose code loads later than the store. It keeps all actions for them until they start. */

import type { UnknownAction } from 'redux';
import createSagaMiddleware, { type Saga, stdChannel } from 'redux-saga';

export function createBufferedSagaMiddleware() {
  const channel = stdChannel<UnknownAction>();
  const passToSagas = channel.put;
  const bufferedActions: UnknownAction[] = [];
  channel.put = (action) => {
    bufferedActions.push(action);
  };
  const middleware = createSagaMiddleware({ channel });

  return {
    middleware,
    /** Starts the saga, and passes it the buffered actions in their order. */
    start(saga: Saga) {
      middleware.run(saga);
      // Actions that the saga dispatches during this loop are added to the buffer, and so handled last.
      for (const action of bufferedActions) passToSagas(action);
      bufferedActions.length = 0;
      channel.put = passToSagas;
    },
  };
}
