/** What lasts as long as a worker's work and no longer: a cover over the page, above all. */
import type { UnknownAction } from 'redux';
import { call, cancelled, put, type SagaGenerator } from 'typed-redux-saga';
import { Loader } from './alerts/loader';

/**
 * Does the last thing however the work ends; it learns whether somebody else ended it. Both stand in a worker of their
 * own, and no other `finally` may yield: JavaScript lets a generator that waits for such a one in `yield*` go on after
 * its end, as if the work had been done.
 */
export const withCleanup = <Result>(
  work: () => SagaGenerator<Result>,
  last: (wasEnded: boolean) => SagaGenerator<unknown>,
): SagaGenerator<Result> =>
  call(function* workAndLast() {
    try {
      return yield* work();
    } finally {
      yield* last(yield* cancelled());
    }
  });

/** Shows something in the store during the work: a skeleton, a spinner. */
export const withLoadingState = <Result>(
  show: () => UnknownAction,
  hide: () => UnknownAction,
  work: () => SagaGenerator<Result>,
): SagaGenerator<Result> =>
  withCleanup(
    function* showAndWork() {
      yield* put(show());
      return yield* work();
    },
    () => put(hide()),
  );

/** Covers the whole app while the shopper must wait. */
export function* withLoadingOverlay<Result>(work: () => SagaGenerator<Result>): SagaGenerator<Result> {
  Loader.show();
  try {
    return yield* work();
  } finally {
    Loader.hide();
  }
}
