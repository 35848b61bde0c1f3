/** Runs work that must be undone when it ends, such as showing a spinner. */
import type { UnknownAction } from 'redux';
import { call, cancelled, put, type SagaGenerator } from 'typed-redux-saga';
import { Loader } from './alerts/loader';

/**
 * Runs the work and then the cleanup, also if the work fails or is cancelled.
 *
 * Use this function instead of a `finally` block that contains `yield`. After a cancellation, such a block makes the
 * saga that called the work with `yield*` continue, as if the work had succeeded. Here, `call` prevents this, because
 * it runs the work in a saga of its own.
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

/**
 * Shows a skeleton or a spinner while the work runs: dispatches the first action before the work, and the second one
 * when the work has succeeded, failed or been cancelled.
 */
export const withLoadingState = <Result>(
  createShowAction: () => UnknownAction,
  createHideAction: () => UnknownAction,
  work: () => SagaGenerator<Result>,
): SagaGenerator<Result> =>
  withCleanup(
    function* showAndWork() {
      yield* put(createShowAction());
      return yield* work();
    },
    () => put(createHideAction()),
  );

/** Covers the whole app with the loading overlay until the work has succeeded, failed or been cancelled. */
export function* withLoadingOverlay<Result>(work: () => SagaGenerator<Result>): SagaGenerator<Result> {
  Loader.show();
  try {
    return yield* work();
  } finally {
    Loader.hide();
  }
}
