/** Slices that no request feeds: a table of what each action type makes of the state. */
import type { UnknownAction } from 'redux';
import { slice } from './slice';

export const plainSlice = <State>(
  initial: State,
  cases: { [type: string]: (state: State, payload: never) => State },
) => slice(initial, new Map(Object.entries(cases)));

/** Only true or false. */
export const flagSlice = (on: string, off: string) =>
  plainSlice<boolean>(false, { [on]: () => true, [off]: () => false });

/** Whether a dialog is open, for those that need nothing else. */
export const dialogSlice = ({ SHOW, HIDE }: { readonly SHOW: string; readonly HIDE: string }) =>
  plainSlice({ show: false }, { [SHOW]: () => ({ show: true }), [HIDE]: () => ({ show: false }) });

/** Changes the fields that the action brings. */
export const merge = <State>(state: State, change: Partial<State>): State => ({ ...state, ...change });

type Creator<Change> = Change extends (state: never, ...payload: infer Payload) => unknown
  ? (...payload: Payload) => UnknownAction
  : never;

/** A slice whose actions are all its own: each row is a creator, its type and what that makes of the state. */
export function actionSlice<
  State,
  const Rows extends {
    [creator: string]: readonly [type: string, change: (state: State, payload: never) => State];
  },
>(initial: State, rows: Rows) {
  const creators = Object.entries(rows).map(([name, [type]]) => [
    name,
    (payload?: unknown) => ({ type, payload }),
  ]);
  return {
    reducer: plainSlice(initial, Object.fromEntries(Object.values(rows))),
    actions: Object.fromEntries(creators) as { [Name in keyof Rows]: Creator<Rows[Name][1]> },
  };
}

/** The one drawer of a page: closed, or open with what it shows. */
export type Drawer<Content> = { show: false; type: null; data: null } | ({ show: true } & Content);

export function drawerSlice<Content extends { type: string; data?: object }>(
  showType: string,
  hideType: string,
  resetType: string,
) {
  const closed = { show: false, type: null, data: null } as const;
  return actionSlice(closed as Drawer<Content>, {
    show: [showType, (_drawer, content: Content) => ({ show: true, data: {}, ...content })],
    hide: [hideType, () => closed],
    reset: [resetType, () => closed],
  });
}
