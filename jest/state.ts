/** Tests the store's reducers without sagas. */
import type { UnknownAction } from 'redux';
import { Reducers, type RootState } from '@/shell/store/reducers';

const reducer = Reducers();

/** Returns the state after these actions, beginning with the initial state. */
export const getStateAfter = (...actions: UnknownAction[]) =>
  actions.reduce(reducer, reducer(undefined, { type: 'start' }));

/** A test case: its title, the actions, a function that reads from the state, and the expected result. */
export type Transition = [
  name: string,
  actions: UnknownAction[],
  select: (state: RootState) => unknown,
  expected: unknown,
];
