/** What a listing's quick filters are to narrow it by. All strips of the listing share it until it is applied. */
import { createContext, type ReactNode, use, useState } from 'react';
import type { Facets } from '@/features/search/state/filter';

type Choices = readonly [waiting: Facets, setWaiting: (waiting: Facets) => void];

const Context = createContext<Choices>([{}, () => {}]);

export const useWaitingChoices = () => use(Context);

export const WaitingChoices = ({ children }: { children: ReactNode }) => (
  <Context value={useState<Facets>({})}>{children}</Context>
);
