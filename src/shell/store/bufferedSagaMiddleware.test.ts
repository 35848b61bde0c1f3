import { applyMiddleware, legacy_createStore, type UnknownAction } from 'redux';
import { put, takeEvery } from 'typed-redux-saga';
import { createBufferedSagaMiddleware } from './bufferedSagaMiddleware';

test('if sagas start late, they receive all earlier actions once and in the right order', () => {
  const late = createBufferedSagaMiddleware();
  const store = legacy_createStore((state = {}) => state, applyMiddleware(late.middleware));
  const seen: string[] = [];
  store.dispatch({ type: 'first' });
  store.dispatch({ type: 'second' });
  late.start(function* () {
    yield* takeEvery('*', function* ({ type }: UnknownAction) {
      seen.push(type);
      if (type === 'first') yield* put({ type: 'answer' });
    });
  });
  store.dispatch({ type: 'third' });
  expect(seen).toEqual(['first', 'second', 'answer', 'third']);
});
