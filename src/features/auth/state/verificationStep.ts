import { actionSlice } from '@/services/slices/plainSlice';

type Step<Flag extends string, Data> = Record<Flag, boolean> & { data?: Data };

/** A page of the sign-in, open while its flag is set. What it was opened with is gone after the next action. */
export function verificationStep<Flag extends string, Data = object>(
  flag: Flag,
  types: { toggle: string; open: string; openWith: string; close: string },
) {
  const step = (isOpen: boolean) => ({ [flag]: isOpen }) as Step<Flag, Data>;
  return actionSlice(step(false), {
    toggle: [types.toggle, (state) => step(!state[flag])],
    open: [types.open, () => step(true)],
    openWith: [types.openWith, (_state, data: Data) => ({ ...step(true), data })],
    close: [types.close, () => step(false)],
  });
}
