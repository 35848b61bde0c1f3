/** Slices for state that isn't the response to a request: dialogs, drawers, choices of the shopper. */
import type { UnknownAction } from 'redux';
import { createSliceFromMap } from './slice';

/** Creates a slice from its initial state and one reducer for each action type. */
export const createSlice = <State>(
  initial: State,
  reducers: { [type: string]: (state: State, payload: never) => State },
) => createSliceFromMap(initial, new Map(Object.entries(reducers)));

/** Creates a slice that is false at the start, true after the action `onType`, and false again after `offType`. */
export const createFlagSlice = (onType: string, offType: string) =>
  createSlice<boolean>(false, { [onType]: () => true, [offType]: () => false });

/** Creates a slice that only stores whether a dialog is open. */
export const createDialogSlice = ({ SHOW, HIDE }: { readonly SHOW: string; readonly HIDE: string }) =>
  createSlice({ show: false }, { [SHOW]: () => ({ show: true }), [HIDE]: () => ({ show: false }) });

/** A reducer that copies the fields of the action's payload into the state. */
export const updateFields = <State>(state: State, changes: Partial<State>): State => ({
  ...state,
  ...changes,
});

/** The action creator that belongs to a reducer. It takes the reducer's payload. */
type ActionCreatorFor<Reducer> = Reducer extends (state: never, ...payload: infer Payload) => unknown
  ? (...payload: Payload) => UnknownAction
  : never;

/**
 * Creates a slice together with its action creators. Each definition has the name of an action creator, its action type
 * and its reducer:
 *
 *   const { reducer, actions } = createSliceWithActions({ count: 0 }, {
 *     addItems: ['BASKET/ADD', (state, quantity: number) => ({ count: state.count + quantity })],
 *   });
 *   dispatch(actions.addItems(2));
 */
export function createSliceWithActions<
  State,
  const Definitions extends {
    [creator: string]: readonly [type: string, reducer: (state: State, payload: never) => State];
  },
>(initial: State, definitions: Definitions) {
  const creators = Object.entries(definitions).map(([name, [type]]) => [
    name,
    (payload?: unknown) => ({ type, payload }),
  ]);
  return {
    reducer: createSlice(initial, Object.fromEntries(Object.values(definitions))),
    actions: Object.fromEntries(creators) as {
      [Name in keyof Definitions]: ActionCreatorFor<Definitions[Name][1]>;
    },
  };
}

/** State of a page's drawer. `Content` is what an open drawer shows: its type and data. */
export type Drawer<Content> = { show: false; type: null; data: null } | ({ show: true } & Content);

/** Creates the slice of a page that has several drawers, of which only one can be open at a time. */
export function createDrawerSlice<Content extends { type: string; data?: object }>(
  showType: string,
  hideType: string,
  resetType: string,
) {
  const closed = { show: false, type: null, data: null } as const;
  return createSliceWithActions(closed as Drawer<Content>, {
    show: [showType, (_drawer, content: Content) => ({ show: true, data: {}, ...content })],
    hide: [hideType, () => closed],
    reset: [resetType, () => closed],
  });
}
