import { type ReactNode, useEffect } from 'react';
import { warnIfNoResponse } from '@/platform/log';
import { ScreenError } from './ScreenError';

interface Props {
  /** Result of `useRequest`. `pendingActionType` is the type of the request that has no response yet. */
  page: { fetching: boolean; pendingActionType?: string; retry: () => void };
  /** Shown while the content loads, for example a skeleton. */
  children: ReactNode;
}

/** Shows a loading state while a request is running, or an error message with a retry button if it failed. */
export function LoadingOrError({ page, children }: Props) {
  const { fetching, pendingActionType, retry } = page;
  useEffect(() => warnIfNoResponse(pendingActionType), [pendingActionType]);
  return fetching ? children : <ScreenError retry={retry} />;
}
