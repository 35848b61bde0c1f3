import type { Dispatch, UnknownAction } from 'redux';
import type { FetchState } from '../slices/requestSlice';

/** Loads data again while the screen keeps showing the old data. Does nothing if the request is already running. */
export function refreshInBackground(
  dispatch: Dispatch,
  { fetching }: FetchState<unknown, unknown>,
  startAction: UnknownAction,
) {
  if (!fetching) dispatch({ ...startAction, isBackgroundRefresh: true });
}
