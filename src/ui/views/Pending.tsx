import type { ReactNode } from 'react';
import { ScreenFailure } from './ScreenFailure';

interface Props {
  /** What `useRequest` says of it. */
  page: { fetching: boolean; retry: () => void };
  /** Stands for the content while it is on its way. */
  children: ReactNode;
}

/** In place of content that isn't there: it is still to come, or it could not be had. */
export const Pending = ({ page, children }: Props) =>
  page.fetching ? children : <ScreenFailure retry={page.retry} />;
