/** Helpers for tests of the store's reducers, which run without sagas. */
import type { UnknownAction } from 'redux';
import { createRootReducer, type RootState } from '@/shell/store/reducers';

const reducer = createRootReducer();

/** Returns the state that these actions lead to, one after the other, from the initial state. */
export const getStateAfter = (...actions: UnknownAction[]) =>
  actions.reduce(reducer, reducer(undefined, { type: 'start' }));

/** Test case for `getStateAfter`. `select` reads a value from the state, which must be the expected one. */
export type Transition = [
  title: string,
  actions: UnknownAction[],
  select: (state: RootState) => unknown,
  expected: unknown,
];
