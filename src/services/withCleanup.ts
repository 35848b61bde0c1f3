/** Runs work that must be undone when it ends, such as showing a spinner. */
import type { UnknownAction } from 'redux';
import { call, cancelled, put, type SagaGenerator } from 'typed-redux-saga';
import { Loader } from './alerts/loader';

/**
 * Runs the work and then the cleanup, also if the work fails or is cancelled. `wasCancelled` is true if the work was
 * cancelled.
 *
 * Always use this function instead of a `finally` with `yield`. If a generator with such a `finally` is called by
 * `yield*` and cancelled, JavaScript continues its caller as if the work had succeeded. Here, `call` runs both in a
 * saga of their own.
 */
export const withCleanup = <Result>(
  work: () => SagaGenerator<Result>,
  cleanUp: (wasCancelled: boolean) => SagaGenerator<unknown>,
): SagaGenerator<Result> =>
  call(function* workAndCleanUp() {
    try {
      return yield* work();
    } finally {
      yield* cleanUp(yield* cancelled());
    }
  });

/** Dispatches `show` before the work, for a skeleton or a spinner, and `hide` when the work ends in any way. */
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

/** Covers the whole app with the loading overlay until the work ends in any way. */
export function* withLoadingOverlay<Result>(work: () => SagaGenerator<Result>): SagaGenerator<Result> {
  Loader.show();
  try {
    return yield* work();
  } finally {
    Loader.hide();
  }
}
