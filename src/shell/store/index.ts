/** The one store of the app, and the workers behind it. */
import { applyMiddleware, legacy_createStore } from 'redux';
import createSagaMiddleware from 'redux-saga';
import { fork, type SagaGenerator } from 'typed-redux-saga';
import { createStateManager } from '@/features/checkout/state/stateManager';
import { loadCode } from '@/platform/loadCode';
import { setErrorRecovery } from '@/services/alerts/alertManager';
import { configurationWatchers } from '@/services/configuration/fetchConfiguration';
import { getAnonymousToken } from '@/services/session/shopper';
import { watchToken } from '@/services/session/tokenWatcher';
import { type Task, withErrorLog } from '@/services/workers';
import { createLateEffects } from './lateEffects';
import { persist, restorable } from './persistence';
import { Reducers } from './reducers';

const PERSISTED = [
  'tokenReducer',
  'userReducer',
  'deliveryLocationReducer',
  'uberHomePageReducer',
  'getCmsCategoryPageReducer',
  'getCategoryPageReducer',
] as const;

const startAll = (tasks: readonly Task[]) =>
  function* startAllTasks(): SagaGenerator<void> {
    for (const task of tasks) yield* fork(withErrorLog(task.name, task));
  };

export function createStore(loadWatchers = () => import('./watchers')) {
  const effects = createSagaMiddleware();
  const late = createLateEffects();
  const store = legacy_createStore(restorable(Reducers()), applyMiddleware(effects, late.middleware));
  // The splash waits for these two.
  effects.run(startAll([...configurationWatchers, watchToken]));
  const persistor = persist(store, 'rnas', PERSISTED);
  // Where no token was stored, a guest's first request need not wait for one.
  persistor.whenReady(() => effects.run(withErrorLog('Anonymous token', getAnonymousToken)));

  /** The features' watchers come while the splash stands, and find the stored slices in place. */
  async function startFeatures() {
    await new Promise<void>((resolve) => persistor.whenReady(resolve));
    const { watchers } = await loadCode(loadWatchers);
    late.start(startAll(watchers));
  }

  setErrorRecovery(createStateManager(store).Checkout.handleErrorRecovery);
  return { store, persistor, started: startFeatures() };
}
