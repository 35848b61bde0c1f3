import type { UnknownAction } from 'redux';
import createSagaMiddleware, { type Saga, stdChannel } from 'redux-saga';

/**
 * Creates a middleware for sagas whose code loads later than the store. Without it, they would miss the actions that
 * are dispatched before they start. So it keeps these actions in a buffer.
 */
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
