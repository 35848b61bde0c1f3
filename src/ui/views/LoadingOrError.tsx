import { type ReactNode, useEffect } from 'react';
import { startNoResponseWarning } from '@/platform/log';
import { ScreenError } from './ScreenError';

interface Props {
  /** Result of `useRequest`. `pendingActionType` is the type of the request that has no response yet. */
  requestState: { fetching: boolean; pendingActionType?: string; retry: () => void };
  /** Loading view, for example a skeleton. */
  children: ReactNode;
}

/** Shows the loading view while a request is running, or an error message with a retry button if it has failed. */
export function LoadingOrError(props: Props) {
  const { fetching, pendingActionType, retry } = props.requestState;
  useEffect(() => startNoResponseWarning(pendingActionType), [pendingActionType]);
  return fetching ? props.children : <ScreenError retry={retry} />;
}
