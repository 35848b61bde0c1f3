/** Starts every long-lived watcher of the app. */
import { fork, type SagaGenerator } from 'typed-redux-saga';
import { configurationWatchers } from '@/services/configuration/fetchConfiguration';
import { watchToken } from '@/services/session/tokenWatcher';
import { guarded, type Task } from '@/services/workers';
import { features } from './features';

export function* rootSaga(): SagaGenerator<void> {
  const tasks: readonly Task[] = [
    ...configurationWatchers,
    watchToken,
    ...features.flatMap((feature) => feature.watchers),
  ];
  for (const task of tasks) yield* fork(guarded(task.name, task));
}
