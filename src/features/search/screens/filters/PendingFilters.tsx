/**
 * Quick filters that the shopper has chosen but not applied yet. A listing shows the quick filters several times, and
 * all of them share these choices.
 */
import { createContext, type ReactNode, use, useState } from 'react';
import type { ChosenFacets } from '@/features/search/state/filter';

type PendingFiltersState = readonly [
  pendingFilters: ChosenFacets,
  setPendingFilters: (filters: ChosenFacets) => void,
];

const PendingFiltersContext = createContext<PendingFiltersState>([{}, () => {}]);

export const usePendingFilters = () => use(PendingFiltersContext);

export const PendingFiltersProvider = ({ children }: { children: ReactNode }) => (
  <PendingFiltersContext value={useState<ChosenFacets>({})}>{children}</PendingFiltersContext>
);
