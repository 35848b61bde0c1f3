/** Reducers that list their action types. So for each action, only the reducers that handle it have to run. */
import type { UnknownAction } from 'redux';

/** A reducer for one part of the store, together with the action types that it handles. */
export interface Slice<State> {
  (state: State | undefined, action: UnknownAction): State;
  readonly types: readonly string[];
}

export type ReducersByType<State> = Map<
  string,
  (state: State, payload: never, action: UnknownAction) => State
>;

export function createSliceFromMap<State>(initial: State, reducers: ReducersByType<State>): Slice<State> {
  const reduce = (state: State | undefined = initial, action: UnknownAction) => {
    const reducer = reducers.get(action.type);
    return reducer ? reducer(state, action.payload as never, action) : state;
  };
  return Object.assign(reduce, { types: [...reducers.keys()] });
}

interface AnySlice {
  (state: never, action: UnknownAction): unknown;
  readonly types: readonly string[];
}
type States<Slices> = {
  [Name in keyof Slices]: Slices[Name] extends Slice<infer State> ? State : never;
};

/**
 * Combines slices into one, whose state has a field for each of them. The state object changes only if one of the
 * slices changes.
 */
export function combineSlices<Slices extends Readonly<Record<string, AnySlice>>>(
  slices: Slices,
): Slice<States<Slices>> {
  const sliceNamesByType = new Map<string, string[]>();
  for (const [name, { types }] of Object.entries(slices)) {
    for (const type of types) sliceNamesByType.set(type, [...(sliceNamesByType.get(type) ?? []), name]);
  }
  const reduceSlice = (name: string, state: unknown, action: UnknownAction) =>
    (slices[name] as Slice<unknown>)(state, action);
  const initial = Object.fromEntries(
    Object.keys(slices).map((name) => [name, reduceSlice(name, undefined, { type: 'slices/INITIAL' })]),
  );

  const reduce = (state: Record<string, unknown> = initial, action: UnknownAction) => {
    const changes: Record<string, unknown> = {};
    for (const name of sliceNamesByType.get(action.type) ?? []) {
      const newState = reduceSlice(name, state[name], action);
      if (newState !== state[name]) changes[name] = newState;
    }
    return Object.keys(changes).length > 0 ? { ...state, ...changes } : state;
  };
  return Object.assign(reduce, { types: [...sliceNamesByType.keys()] }) as unknown as Slice<States<Slices>>;
}
