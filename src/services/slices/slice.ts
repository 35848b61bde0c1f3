/** Reducers that say which actions concern them: an action costs only the slices that it is for. */
import type { UnknownAction } from 'redux';

export interface Slice<State> {
  (state: State | undefined, action: UnknownAction): State;
  readonly types: readonly string[];
}

/** What each action type makes of the state. */
export type Transitions<State> = Map<string, (state: State, payload: never) => State>;

export function slice<State>(initial: State, transitions: Transitions<State>): Slice<State> {
  const reduce = (state: State | undefined = initial, { type, payload }: UnknownAction) => {
    const change = transitions.get(type);
    return change ? change(state, payload as never) : state;
  };
  return Object.assign(reduce, { types: [...transitions.keys()] });
}

interface AnySlice {
  (state: never, action: UnknownAction): unknown;
  readonly types: readonly string[];
}
type States<Slices> = {
  [Name in keyof Slices]: Slices[Name] extends Slice<infer State> ? State : never;
};

/** Joins slices into one record, which stays the same while none of them changes. */
export function combine<Slices extends Readonly<Record<string, AnySlice>>>(
  slices: Slices,
): Slice<States<Slices>> {
  const concerned = new Map<string, string[]>();
  for (const [name, { types }] of Object.entries(slices)) {
    for (const type of types) concerned.set(type, [...(concerned.get(type) ?? []), name]);
  }
  const ask = (name: string, state: unknown, action: UnknownAction) =>
    (slices[name] as Slice<unknown>)(state, action);
  const nothing = { type: 'slices/INITIAL' };
  const initial = Object.fromEntries(
    Object.keys(slices).map((name) => [name, ask(name, undefined, nothing)]),
  );

  const reduce = (state: Record<string, unknown> = initial, action: UnknownAction) => {
    const changed = (concerned.get(action.type) ?? [])
      .map((name) => [name, ask(name, state[name], action)] as const)
      .filter(([name, next]) => next !== state[name]);
    return changed.length > 0 ? { ...state, ...Object.fromEntries(changed) } : state;
  };
  return Object.assign(reduce, { types: [...concerned.keys()] }) as unknown as Slice<States<Slices>>;
}
