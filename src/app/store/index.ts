/** The one store of the app. Its watchers run before the stored slices are back. */
import { configureStore, Tuple } from '@reduxjs/toolkit';
import createSagaMiddleware from 'redux-saga';
import { persist, restorable } from './persistence';
import { Reducers } from './reducers';
import { rootSaga } from './rootSaga';

const PERSISTED = ['tokenReducer', 'userReducer'] as const;

export function createStore() {
  const effects = createSagaMiddleware();
  const store = configureStore({
    reducer: restorable(Reducers()),
    middleware: () => new Tuple(effects),
  });
  effects.run(rootSaga);
  return { store, persistor: persist(store, 'rnas', PERSISTED) };
}
