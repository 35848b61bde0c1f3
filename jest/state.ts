/** What tests of slices share: the store's whole state, without workers. */
import type { UnknownAction } from 'redux';
import { Reducers, type RootState } from '@/shell/store/reducers';

const reducer = Reducers();

export const stateAfter = (...actions: UnknownAction[]) =>
  actions.reduce(reducer, reducer(undefined, { type: 'start' }));

/** What a slice does, the actions, where to look, and what is there. */
export type Transition = [
  name: string,
  actions: UnknownAction[],
  look: (state: RootState) => unknown,
  expected: unknown,
];
