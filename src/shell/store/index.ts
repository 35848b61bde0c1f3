/** The one store of the app. Its watchers run before the stored slices are back. */
import { applyMiddleware, legacy_createStore } from 'redux';
import createSagaMiddleware from 'redux-saga';
import { reconcileUser } from '@/features/auth/effects/user';
import { createStateManager } from '@/features/checkout/state/stateManager';
import { setErrorRecovery } from '@/services/alerts/alertManager';
import { anonymousToken } from '@/services/session/shopper';
import { guarded } from '@/services/workers';
import { persist, restorable } from './persistence';
import { Reducers } from './reducers';
import { rootSaga } from './rootSaga';

const PERSISTED = [
  'tokenReducer',
  'userReducer',
  'deliveryLocationReducer',
  'uberHomePageReducer',
  'getCmsCategoryPageReducer',
  'getCategoryPageReducer',
] as const;

export function createStore() {
  const effects = createSagaMiddleware();
  const store = legacy_createStore(restorable(Reducers()), applyMiddleware(effects));
  effects.run(rootSaga);
  const persistor = persist(store, 'rnas', PERSISTED);
  // Where no token was stored, a guest's first request need not wait for one.
  persistor.whenReady(() => effects.run(guarded('Anonymous token', anonymousToken)));
  persistor.whenReady(() => effects.run(guarded('User record', reconcileUser)));
  setErrorRecovery(createStateManager(store).Checkout.handleErrorRecovery);
  return { store, persistor };
}
