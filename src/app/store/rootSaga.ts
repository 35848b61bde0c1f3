/** Starts every long-lived watcher, and the tasks that run once when the store is created. */
import { fork, type SagaGenerator } from 'typed-redux-saga';
import { configurationWatchers } from '../configuration/fetchConfiguration';
import { guarded, type Task } from '../workers';
import { features } from './features';

export function* rootSaga(): SagaGenerator<void> {
  const tasks: readonly Task[] = [
    ...configurationWatchers,
    ...features.flatMap((feature) => feature.watchers),
  ];
  for (const task of tasks) yield* fork(guarded(task.name, task));
}
