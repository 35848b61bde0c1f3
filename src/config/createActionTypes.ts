const REQUEST_MEMBERS = ['INIT', 'START', 'REJECTED', 'FULFILLED'] as const;
type RequestMember = (typeof REQUEST_MEMBERS)[number];

/** The action types of one backend request. The request's slice, action creators and worker are created from them. */
export type RequestActionTypes = { readonly [M in RequestMember]: string };

type ActionTypes<Name extends string, Member extends string, Exceptions> = {
  readonly [M in Member]: M extends keyof Exceptions ? Exceptions[M] : `${Name}_${M}`;
};

/**
 * Creates action types: `createActionTypes('NAV', ['OPEN'])` returns `{ OPEN: 'NAV_OPEN' }`. If a type doesn't follow
 * this pattern, pass it as an exception: `{ OPEN: 'OPEN_NAV' }`.
 */
export function createActionTypes<
  const Name extends string,
  const Member extends string,
  const Exceptions extends { readonly [M in Member]?: string } = Record<never, string>,
>(name: Name, members: readonly Member[], exceptions?: Exceptions) {
  const getType = (member: Member) => exceptions?.[member] ?? `${name}_${member}`;
  const types = members.map((member) => [member, getType(member)]);
  return Object.fromEntries(types) as ActionTypes<Name, Member, Exceptions>;
}

/**
 * Creates the action types that each request needs. `extraMembers` are additional ones for this request, such as
 * "RESET".
 */
export function createRequestActionTypes<
  const Name extends string,
  const Extra extends string = never,
  const Exceptions extends { readonly [M in RequestMember | Extra]?: string } = Record<never, string>,
>(name: Name, extraMembers: readonly Extra[] = [], exceptions?: Exceptions) {
  return createActionTypes<Name, RequestMember | Extra, Exceptions>(
    name,
    [...REQUEST_MEMBERS, ...extraMembers],
    exceptions,
  );
}
