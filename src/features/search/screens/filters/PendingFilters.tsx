/** What a listing's quick filters are to narrow it by. All strips of the listing share it until it is applied. */
import { createContext, type ReactNode, use, useState } from 'react';
import type { ChosenFacets } from '@/features/search/state/filter';

type PendingFiltersState = readonly [waiting: ChosenFacets, setWaiting: (waiting: ChosenFacets) => void];

const PendingFiltersContext = createContext<PendingFiltersState>([{}, () => {}]);

export const usePendingFilters = () => use(PendingFiltersContext);

export const PendingFiltersProvider = ({ children }: { children: ReactNode }) => (
  <PendingFiltersContext value={useState<ChosenFacets>({})}>{children}</PendingFiltersContext>
);
