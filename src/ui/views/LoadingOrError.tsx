import { type ReactNode, useEffect } from 'react';
import { warnIfNoResponse } from '@/platform/log';
import { ScreenError } from './ScreenError';

interface Props {
  /** What `useRequest` says of it. `awaited` is the request that has no answer yet. */
  page: { fetching: boolean; awaited?: string; retry: () => void };
  /** Stands for the content while it is on its way. */
  children: ReactNode;
}

/** In place of content that isn't there: it is still to come, or it could not be had. */
export function LoadingOrError({ page, children }: Props) {
  const { fetching, awaited, retry } = page;
  useEffect(() => warnIfNoResponse(awaited), [awaited]);
  return fetching ? children : <ScreenError retry={retry} />;
}
