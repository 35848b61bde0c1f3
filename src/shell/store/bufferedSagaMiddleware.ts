/** Middleware for sagas whose code loads later than the store. It keeps all actions until the sagas start. */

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
    /** Starts the saga, and then passes the buffered actions to it. */
    start(saga: Saga) {
      middleware.run(saga);
      // If the saga dispatches actions during this loop, they are added to the buffer, and so they are handled last.
      for (const action of bufferedActions) passToSagas(action);
      bufferedActions.length = 0;
      channel.put = passToSagas;
    },
  };
}
