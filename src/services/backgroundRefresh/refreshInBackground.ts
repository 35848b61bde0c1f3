import type { Dispatch, UnknownAction } from 'redux';
import type { FetchState } from '../slices/requestSlice';

/**
 * Starts a request whose old data stays on the screen until the response arrives. Does nothing while the same request
 * is already being made.
 */
export function refreshInBackground(
  dispatch: Dispatch,
  { fetching }: FetchState<unknown, unknown>,
  start: UnknownAction,
) {
  if (!fetching) dispatch({ ...start, isBackgroundRefresh: true });
}
