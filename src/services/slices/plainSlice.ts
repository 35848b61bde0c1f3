/**
 * Creates slices for state that doesn't come from a request, such as dialogs, drawers and what the shopper selected.
 */
import type { UnknownAction } from 'redux';
import { createSliceFromMap } from './slice';

/** Creates a slice from its initial state and one reducer for each action type. */
export const createSlice = <State>(
  initial: State,
  reducers: { [type: string]: (state: State, payload: never) => State },
) => createSliceFromMap(initial, new Map(Object.entries(reducers)));

/** Creates a slice that only stores true or false. It is false at the start. */
export const createFlagSlice = (typeForTrue: string, typeForFalse: string) =>
  createSlice<boolean>(false, { [typeForTrue]: () => true, [typeForFalse]: () => false });

/** Creates a slice that only stores whether a dialog is open. */
export const createDialogSlice = ({ SHOW, HIDE }: { readonly SHOW: string; readonly HIDE: string }) =>
  createSlice({ show: false }, { [SHOW]: () => ({ show: true }), [HIDE]: () => ({ show: false }) });

/** Reducer that copies the fields of the payload into the state. */
export const updateFields = <State>(state: State, changes: Partial<State>): State => ({
  ...state,
  ...changes,
});

/** Type of the action creator for a reducer. Its parameter is the payload that the reducer expects. */
type ActionCreatorFor<Reducer> = Reducer extends (state: never, ...payload: infer Payload) => unknown
  ? (...payload: Payload) => UnknownAction
  : never;

/**
 * Creates a slice together with its action creators. Each entry of `definitions` consists of the name of an action
 * creator, its action type and its reducer:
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

/**
 * Creates the slice of a page that has several drawers, of which only one can be open at a time. Both `hide` and
 * `reset` close the open drawer: `hide` when the shopper closes it, `reset` when the whole page is reset.
 */
export function createDrawerSlice<Content extends { type: string; data?: object }>(
  showType: string,
  hideType: string,
  pageResetType: string,
) {
  const closed = { show: false, type: null, data: null } as const;
  return createSliceWithActions(closed as Drawer<Content>, {
    show: [showType, (_drawer, content: Content) => ({ show: true, data: {}, ...content })],
    hide: [hideType, () => closed],
    reset: [pageResetType, () => closed],
  });
}
