const REQUEST_MEMBERS = ['INIT', 'START', 'REJECTED', 'FULFILLED'] as const;
type RequestMember = (typeof REQUEST_MEMBERS)[number];

/** What every request's group has; slices, creators and workers are made from it. */
export type RequestGroup = { readonly [M in RequestMember]: string };

type Texts<Name extends string, Member extends string, Odd> = {
  readonly [M in Member]: M extends keyof Odd ? Odd[M] : `${Name}_${M}`;
};

/** A member's text is the group's name, "_" and the member's name, unless `odd` says otherwise. */
export function actionMap<
  const Name extends string,
  const Member extends string,
  const Odd extends { readonly [M in Member]?: string } = Record<never, string>,
>(name: Name, members: readonly Member[], odd?: Odd) {
  const text = (member: Member) => odd?.[member] ?? `${name}_${member}`;
  return Object.fromEntries(members.map((member) => [member, text(member)])) as Texts<Name, Member, Odd>;
}

/** The action types of one request, with the extra members that only some requests have. */
export function actionGroup<
  const Name extends string,
  const Extra extends string = never,
  const Odd extends { readonly [M in RequestMember | Extra]?: string } = Record<never, string>,
>(name: Name, extra: readonly Extra[] = [], odd?: Odd) {
  return actionMap<Name, RequestMember | Extra, Odd>(name, [...REQUEST_MEMBERS, ...extra], odd);
}
