import { applyMiddleware, legacy_createStore } from 'redux';
import createSagaMiddleware from 'redux-saga';
import { fork, type SagaGenerator } from 'typed-redux-saga';
import { createStateManager } from '@/features/checkout/state/stateManager';
import { importWithRetry } from '@/platform/importWithRetry';
import { registerCheckoutReset } from '@/services/alerts/alertManager';
import { configurationWatchers } from '@/services/configuration/fetchConfiguration';
import { getOrRequestAnonymousToken } from '@/services/session/shopper';
import { watchToken } from '@/services/session/tokenWatcher';
import { type Watcher, withErrorLog } from '@/services/workers';
import { createBufferedSagaMiddleware } from './bufferedSagaMiddleware';
import { restoreAndPersist, withRestore } from './persistence';
import { createRootReducer } from './reducers';

/** Key under which the phone stores these slices. */
const PERSISTED_STATE_KEY = 'rnas';
const PERSISTED_SLICES = [
  'tokenReducer',
  'userReducer',
  'deliveryLocationReducer',
  'uberHomePageReducer',
  'getCmsCategoryPageReducer',
  'getCategoryPageReducer',
] as const;

/** Creates a saga that starts all watchers. If one of them fails, the others continue. */
const createRootSaga = (watchers: readonly Watcher[]) =>
  function* startAllWatchers(): SagaGenerator<void> {
    for (const watcher of watchers) yield* fork(withErrorLog(watcher.name, watcher));
  };

/** Creates the app's Redux store, and starts the sagas that send its requests. */
export function createStore(loadWatchers = () => import('./watchers')) {
  const startUpSagas = createSagaMiddleware();
  const featureSagas = createBufferedSagaMiddleware();
  const store = legacy_createStore(
    withRestore(createRootReducer()),
    applyMiddleware(startUpSagas, featureSagas.middleware),
  );
  // These sagas start first, because the splash screen waits for the configuration and the token.
  startUpSagas.run(createRootSaga([...configurationWatchers, watchToken]));
  const persistor = restoreAndPersist(store, PERSISTED_STATE_KEY, PERSISTED_SLICES);
  // Requests a token for guests now, so that their first request doesn't have to wait for it.
  persistor.whenReady(() => startUpSagas.run(withErrorLog('Anonymous token', getOrRequestAnonymousToken)));

  /** Starts the features' sagas when the stored slices have been restored, and their code has been loaded. */
  async function startFeatures() {
    await new Promise<void>((resolve) => persistor.whenReady(resolve));
    const { watchers } = await importWithRetry(loadWatchers);
    featureSagas.start(createRootSaga(watchers));
  }

  // Error dialogs reset the checkout before they open the home page or the basket.
  const { handleErrorRecovery: resetCheckout } = createStateManager(store).Checkout;
  registerCheckoutReset(resetCheckout);
  return { store, persistor, started: startFeatures() };
}
