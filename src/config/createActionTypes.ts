const REQUEST_PHASES = ['INIT', 'START', 'REJECTED', 'FULFILLED'] as const;
type RequestPhase = (typeof REQUEST_PHASES)[number];

/** The action types of one backend request. The request's slice, action creators and worker are created from them. */
export type RequestActionTypes = { readonly [Phase in RequestPhase]: string };

type ActionTypes<Name extends string, Suffix extends string, CustomTypes> = {
  readonly [S in Suffix]: S extends keyof CustomTypes ? CustomTypes[S] : `${Name}_${S}`;
};

/**
 * Creates action types: `createActionTypes('NAV', ['OPEN'])` returns `{ OPEN: 'NAV_OPEN' }`. If a type doesn't follow
 * this pattern, pass it in `customTypes`: `{ OPEN: 'OPEN_NAV' }`.
 */
export function createActionTypes<
  const Name extends string,
  const Suffix extends string,
  const CustomTypes extends { readonly [S in Suffix]?: string } = Record<never, string>,
>(name: Name, suffixes: readonly Suffix[], customTypes?: CustomTypes) {
  const getType = (suffix: Suffix) => customTypes?.[suffix] ?? `${name}_${suffix}`;
  const types = suffixes.map((suffix) => [suffix, getType(suffix)]);
  return Object.fromEntries(types) as ActionTypes<Name, Suffix, CustomTypes>;
}

/**
 * Creates the action types that each request needs: one for each phase. `extraSuffixes` are for additional action types
 * of this request, such as "RESET".
 */
export function createRequestActionTypes<
  const Name extends string,
  const Extra extends string = never,
  const CustomTypes extends { readonly [S in RequestPhase | Extra]?: string } = Record<never, string>,
>(name: Name, extraSuffixes: readonly Extra[] = [], customTypes?: CustomTypes) {
  return createActionTypes<Name, RequestPhase | Extra, CustomTypes>(
    name,
    [...REQUEST_PHASES, ...extraSuffixes],
    customTypes,
  );
}
