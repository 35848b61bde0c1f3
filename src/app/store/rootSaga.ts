/** Starts every long-lived watcher of the app. */
import { fork, type SagaGenerator } from 'typed-redux-saga';
import { configurationWatchers } from '../configuration/fetchConfiguration';
import { watchToken } from '../session/tokenWatcher';
import { guarded, type Task } from '../workers';
import { features } from './features';

/**
 * Each feature brings its own watchers, so a new feature needs no change here.
 */
export function* rootSaga(): SagaGenerator<void> {
  const tasks: readonly Task[] = [
    ...configurationWatchers,
    watchToken,
    ...features.flatMap((feature) => feature.watchers),
  ];
  // `fork` doesn't wait for a watcher to end. An error that escaped from one would abort this saga
  // and cancel the others.
  for (const task of tasks) yield* fork(guarded(task.name, task));
}
